// The other halves of the echo benchmark:
//   socket_echo.mjs server              prints its address, ends with its standard input
//   socket_echo.mjs client <url>        prints the messages a second of the official client
//
// The server is slower than either client, so it has as many processes as a client has connections.
import cluster from 'node:cluster';
import http from 'node:http';
import { createRequire } from 'node:module';

const CONNECTIONS = 4, IN_FLIGHT = 1000;

const require = createRequire(new URL('../Tools/PracticeServer/package.json', import.meta.url));
const [role, url] = process.argv.slice(2);

if (role === 'server' && cluster.isPrimary) {
  let ready = 0;
  cluster.on('listening', (worker, address) => {
    if (++ready === CONNECTIONS) console.log(`http://127.0.0.1:${address.port}`);
  });
  for (let i = 0; i < CONNECTIONS; ++i) cluster.fork();
  process.stdin.resume();
  process.stdin.on('close', () => process.exit(0));
} else if (role === 'server') {
  const { Server } = require('socket.io');
  const server = http.createServer();
  new Server(server, { transports: ['websocket'] }).on('connection', socket => {
    socket.on('echo', message => socket.emit('echo', message));
  });
  server.listen(0, '127.0.0.1');
} else {
  const { io } = require('socket.io-client');
  const message = {
    uid: 'b1946ac92492d234', os: 'android', version: '812', cid: '100001', action: 'raise', betamount: 25000,
    client_request_ts: 1700000000000,
  };
  let received = 0;
  for (let i = 0; i < CONNECTIONS; ++i) {
    const socket = io(url, { transports: ['websocket'], forceNew: true });
    socket.on('connect', () => {
      for (let sent = 0; sent < IN_FLIGHT; ++sent) socket.emit('echo', message);
    });
    socket.on('echo', () => {
      ++received;
      socket.emit('echo', message);
    });
  }
  setTimeout(() => {  // once the code is warm
    const before = received, start = performance.now();
    setTimeout(() => {
      console.log(Math.round((received - before) / (performance.now() - start) * 1000));
      process.exit(0);
    }, 2000);
  }, 1000);
}
