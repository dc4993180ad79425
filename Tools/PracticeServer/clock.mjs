// The server's time. It runs by `moment`, and all waits are those of this module, so that a test can step them. Testers
// move the calendar ahead of it, so that the end of an event, tomorrow or the seventh day come at once; waits don't notice that.
import { setImmediate as nextTurn } from 'node:timers/promises';

const DAY = 86400e3;

let stepped;  // the current time while a test steps it
let waits = [];  // in stepped time, the next one first

export const stepFrom = time => { stepped = time; };
export const moment = () => stepped ?? Date.now();

// Runs `act` after a time, and returns a function that cancels it. Even 0 ms lets other work run first.
export function after(ms, act) {
  if (stepped === undefined) {
    const timer = setTimeout(act, ms);
    return () => clearTimeout(timer);
  }
  const wait = { end: stepped + Math.max(1, Math.ceil(ms)), act };
  waits = [...waits, wait].sort((a, b) => a.end - b.end);
  return () => { waits = waits.filter(other => other !== wait); };
}
export const sleep = ms => (stepped === undefined && ms <= 0 ? nextTurn() : new Promise(resolve => after(ms, resolve)));

// Repeats `act`, without keeping the process alive.
export function every(ms, act) {
  if (stepped === undefined) setInterval(act, ms).unref();
  else after(ms, () => { every(ms, act); act(); });
}

export const timeToNext = () => (waits[0] ? waits[0].end - stepped : DAY);

export async function advance(ms) {
  const end = stepped + ms;
  while (waits[0]?.end <= end) {
    const wait = waits.shift();
    stepped = wait.end;
    wait.act();
    await nextTurn();  // lets the woken code run until it waits again
  }
  stepped = end;
}

let ahead = 0;  // milliseconds

export const moveClock = ({ days = 0, hours = 0, minutes = 0, seconds = 0 }) => {
  ahead += Math.round(days * DAY + hours * 3600e3 + minutes * 60e3 + seconds * 1e3);
};
// What the server's clock shows at a `moment`.
export const shownAt = time => time + ahead;

export const now = () => shownAt(moment());
export const secondsTo = time => Math.max(0, Math.ceil((time - now()) / 1000));
export const today = () => new Date(now()).toDateString();
export const midnight = () => new Date(now()).setHours(24, 0, 0, 0);
