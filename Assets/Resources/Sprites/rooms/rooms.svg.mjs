// What lies behind the person of the same number in "portraits".
export { rooms as default } from '../../../People/portraits.mjs';
