#!/usr/bin/env node
// The practice server: game server, HTTP services and content store on one loopback port.
//
//   node main.mjs [--port N] [--content <folder>] [--scenario <file.json>] [--with-parent]
//                 [--certificate <cert.pem> --key <key.pem>]
//                 [--friends 10] [--vip 2]                              how many a new player has, everybody's VIP tier
//                 [--hands 1]                                          how many a new player has behind him
//                 [--quiet]                                            no banner, elevator or daily bonus opens by itself
//                 [--events missions,vault]                            only these live events go on
//                 [--ahead 1]                                          how many days later it is here
//                 [--stepped <Unix ms>]                                time begins there and is told by a test, see steps.mjs
//                 [--seed <text>] [--pace 1] [--turn 15] [--bots 4]     how poker is played, see README.md
//
// Port 0 (the default) takes a free one. Once ready it prints "listening <port>". With --with-parent it ends when its
// standard input closes; with a certificate it speaks https and wss. See practice.mjs for scenarios.
import fs from 'node:fs';
import { parseArgs } from 'node:util';
import { seeded } from './chance.mjs';
import { stepFrom } from './clock.mjs';
import { Practice } from './practice.mjs';
import { followSteps } from './steps.mjs';

const { values: options } = parseArgs({
  options: {
    port: { type: 'string', default: '0' },
    content: { type: 'string' },
    scenario: { type: 'string' },
    certificate: { type: 'string' },
    key: { type: 'string' },
    'with-parent': { type: 'boolean', default: false },
    seed: { type: 'string' },
    pace: { type: 'string' },
    turn: { type: 'string' },
    bots: { type: 'string' },
    friends: { type: 'string' },
    quiet: { type: 'boolean', default: false },
    vip: { type: 'string' },
    hands: { type: 'string' },
    events: { type: 'string' },
    ahead: { type: 'string' },
    stepped: { type: 'string' },
  },
});

if (options.stepped) {
  stepFrom(Number(options.stepped));
  Math.random = seeded('steps');  // a test runs the same way each time
}
const settings = { quiet: options.quiet };
if (options.seed) settings.seed = options.seed;
for (const name of ['pace', 'turn', 'bots', 'friends', 'vip', 'hands', 'ahead']) if (options[name]) settings[name] = Number(options[name]);

const practice = new Practice({
  settings,
  content: options.content,
  scenario: options.scenario ? JSON.parse(fs.readFileSync(options.scenario, 'utf8')) : {},
  tls: options.certificate && { cert: fs.readFileSync(options.certificate), key: fs.readFileSync(options.key) },
});
await practice.loadFeatures(new URL('Features/', import.meta.url), options.events?.split(','));
console.log(`listening ${await practice.listen(Number(options.port))}`);

if (options.stepped) followSteps(practice);
if (options['with-parent']) {
  process.stdin.resume();
  process.stdin.on('close', () => process.exit(0));
}
