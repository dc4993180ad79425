// 1 to 16 without eyes and mouth; `1_eyes`, `1_lids` (closed), `1_mouth`, `1_smile` and `1_talk` lie over them. The
// template ui/portrait puts a person together.
export { faces as default } from '../../../People/portraits.mjs';
