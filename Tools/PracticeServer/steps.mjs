// With --stepped, a test tells the time: each line on the standard input is a number of milliseconds that go by. The
// answer on the standard output comes when the clients have got all that happened in them. It tells how many HTTP
// requests are held back and how many sockets there are, so that the test knows whether it still waits for others, and
// for how many milliseconds nothing will happen here by itself.
import readline from 'node:readline';
import { setImmediate as nextTurn } from 'node:timers/promises';
import { advance, timeToNext } from './clock.mjs';

// A client answers a ping behind all that it has sent, and after it has read all that came before.
const ping = ({ conn }) => new Promise(resolve => {
  const done = () => {
    conn.off('heartbeat', done).off('close', done);
    resolve();
  };
  conn.on('heartbeat', done).on('close', done).sendPacket('ping');
});

export async function followSteps(practice) {
  const sockets = practice.io.sockets.sockets;
  const exchange = () => Promise.all([...sockets.values()].map(ping)).then(nextTurn);
  for await (const line of readline.createInterface({ input: process.stdin })) {
    const sent = practice.sent;
    await exchange();
    await advance(Number(line));
    if (practice.sent !== sent) await exchange();
    process.stdout.write(`${practice.held.size} ${sockets.size} ${timeToNext()}\n`);
  }
}
