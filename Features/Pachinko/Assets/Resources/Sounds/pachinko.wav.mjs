import { bell, knock, mallet, melody, mix, pitch, roomy, thump, tick } from '../../../../../Tools/make_sounds.mjs';

export default {
  pachinko_drop: [-21, () => mix([[0, thump(1.2), 0.6], [0, knock(240), 0.5], [0.06, mallet(pitch('G4'), 0.2), 0.6]])],
  pachinko_peg: [-28, () => mix([[0, tick(2600), 0.7], [0, bell(pitch('E7'), 0.16), 0.25]])],
  pachinko_bumper: [-18, () => roomy(mix([[0, thump(1.1), 0.8], ...melody(['E6', 'B6'], 0.05, f => bell(f, 0.7))]), 0.15)],
  pachinko_win: [-18, () => roomy(mix([[0, knock(150), 0.7], ...melody(['C5', 'E5', 'G5', 'C6'], 0.06, f => mallet(f, 0.5))]))],
};
