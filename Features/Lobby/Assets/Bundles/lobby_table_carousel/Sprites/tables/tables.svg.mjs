// Where the tables stand: a view for each, above which its name is written.
import * as boulevard from '../../../../../../../Assets/Places/boulevard.mjs';
import * as harbour from '../../../../../../../Assets/Places/harbour.mjs';
import { view } from '../../../../../../../Assets/Places/scene.mjs';
import * as skyline from '../../../../../../../Assets/Places/skyline.mjs';
import * as vault from '../../../../../../../Assets/Places/vault.mjs';

const [WIDTH, HEIGHT] = [736, 740];

export default {
  harbour: view(harbour, WIDTH, HEIGHT),
  boulevard: view(boulevard, WIDTH, HEIGHT),
  skyline: view(skyline, WIDTH, HEIGHT),
  all_in: view(vault, WIDTH, HEIGHT),
};
