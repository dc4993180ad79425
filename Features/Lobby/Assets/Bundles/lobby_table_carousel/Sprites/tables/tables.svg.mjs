// Where the tables stand: a view for each card, and behind the lobby the same place out of focus.
import * as boulevard from '../../../../../../../Assets/Places/boulevard.mjs';
import * as harbour from '../../../../../../../Assets/Places/harbour.mjs';
import { soften, view } from '../../../../../../../Assets/Places/scene.mjs';
import * as skyline from '../../../../../../../Assets/Places/skyline.mjs';
import * as vault from '../../../../../../../Assets/Places/vault.mjs';

const places = { harbour, boulevard, skyline, all_in: vault };
const [WIDTH, HEIGHT] = [792, 1000];

const blurred = ({ defs, body }) =>
  view({ defs: defs + soften('distance', 26), body: `<g filter="url(#distance)">${body}</g>` }, 270, 480, { x: 120, y: 0, size: 1200 });

export default Object.fromEntries(Object.entries(places).flatMap(([name, place]) =>
  [[name, view(place, WIDTH, HEIGHT)], [`${name}_far`, blurred(place)]]));
