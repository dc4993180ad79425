// The server's time. Testers move it, so that the end of an event, tomorrow or the seventh day come at once. Only the
// pauses at the poker tables keep to the real time.
const DAY = 86400e3;

let ahead = 0;  // milliseconds

export const moveClock = ({ days = 0, hours = 0, minutes = 0, seconds = 0 }) => {
  ahead += Math.round(days * DAY + hours * 3600e3 + minutes * 60e3 + seconds * 1e3);
};
// What the server's clock shows at a moment of the real one.
export const shownAt = time => time + ahead;

export const now = () => shownAt(Date.now());
export const secondsTo = time => Math.max(0, Math.ceil((time - now()) / 1000));
export const today = () => new Date(now()).toDateString();
export const midnight = () => new Date(now()).setHours(24, 0, 0, 0);
