// The core: finds who answers a request, stamps and sends the answer, and lets a scenario spoil it.
//
// A module in Features/ exports what it has of
//
//   export const events = { get_thing: (request, session) => ({ gotThing: { ... } }) };
//   export const rest = { 'POST thing/open/*': (request, session) => ({ ... }) };     for who has signed in
//   export const routes = { 'GET /api/thing': request => ({ ... }), 'GET /things/*': request => bytes };
//
//   export const login = (session, request) => ({ thing: { ... }, login_data: { ... } });  its part of the answer to a login
//   export const config = (session, request) => ({ ... });                             and of the configuration
//   export const seated = session => ({ thing: { ... } });                             and of the answer to a join
//   export const features = { thing: 5 };                       what can be switched off, and the level that opens it
//   export const bottomBar = { buttons: [{ button_action: 7, ... }] };         buttons of the lobby's bar
//   export const attributes = { thing_seen: 0 };                      what a player begins with of "player_attributes"
//
//   export const beforeLogin = session => {};                         what he gets then is in the balances of the answer
//   export const onHand = (session, { table, bet, won, cards, board, made, hasFolded }) => {};
//   export const onStage = table => {};                               each stage of a hand that begins or, as bets, ends
//   export const onLeave = (session, seat) => {};                     a player has left or lost his seat
//   export const onLevel = (session, { before, level }) => {};
//   export const onBalance = (session, { currency, before, now }) => {};
//   export const onClock = session => {};                           testers have moved the server's clock: tell the news
//
// An event handler gets the message's object and the session ({ id, origin, player, practice, push }) and returns the
// replies by event name. A handler of `rest` (addresses below the configuration's `rest_api_url`, where the header `cid`
// tells the player) or of `routes` gets { path, rest, query, headers, body, json(), origin, practice } and returns JSON
// data, text or bytes, or nothing for 404; its `rest` is what the star stands for. All may be async. The parts of several
// modules join, lists too. `made` is the hand that was made of the cards ({ name, rank, cards }), if it came so far.
//
// players.mjs finds people and their tables, balances.mjs and sales.mjs have what they own and buy, Features/rewards.mjs
// gives them what they win, clock.mjs has the time and all waits, and chance.mjs what is left to chance. State that modules
// share lives on `practice`. One module exports `recognise(request, session)`, which tells the player on a connection where
// nobody has signed in.
//
// A scenario maps an event name or an HTTP path to what happens to that reply:
//
//   { "gotConfig":   { "merge": { "config_data": { "framerate": 30 } } },    merged into the reply
//     "gotLobby":    { "replace": { ... }, "times": 1 },                     only the first time
//     "/api/status": { "status": 503, "replace": "down", "delay": 200 },     milliseconds
//     "gotJoinTable": { "refuse": { "code": 3, "message": "Full" } },         an error in its place; over HTTP with status 500
//     "login_v2":    { "silent": true },                                     no reply at all
//     "vault":       { "cut": true }, "gotWheel": { "damage": true },        connection cut; text that is no JSON
//     "buy_item":    { "unheard": true, "silent": true } }                   the request itself is lost
//
// For the testers, over HTTP:
//   POST /practice/scenario   the scenario from now on
//   POST /practice/push       {"event": ..., "data": {...}} to every player
//   POST /practice/cut        cuts every player's connection
//   GET  /practice/received   the messages received so far, and what was asked of `rest`: [{"event": ..., "data": ...}]
//   POST /practice/clock      {"days": 6, "hours": 1, "minutes": 5, "seconds": 30} later, or earlier with a minus
import fs from 'node:fs';
import http from 'node:http';
import https from 'node:https';
import { Server } from 'socket.io';
import { moment, moveClock, now, sleep } from './clock.mjs';

const MAX_BODY = 32 << 20;
const MAX_RECEIVED = 2000;

const isObject = value => value !== null && typeof value === 'object' && !Array.isArray(value) && !Buffer.isBuffer(value);

function merge(into, from, areListsJoined = false) {
  if (areListsJoined && Array.isArray(into) && Array.isArray(from)) return [...into, ...from];
  if (!isObject(into) || !isObject(from)) return from;
  const result = { ...into };
  for (const [key, value] of Object.entries(from)) result[key] = merge(into[key], value, areListsJoined);
  return result;
}

export class Practice {
  constructor({ content, scenario = {}, tls, settings = {} } = {}) {
    this.content = content;
    this.settings = settings;
    moveClock({ days: settings.ahead });
    this.scenario = scenario;
    this.received = [];
    this.sent = 0;  // how often something was done to a socket
    this.held = new Set();  // HTTP requests whose answer a scenario delays or withholds
    this.sessions = new Set();
    this.accounts = new Map();  // players by their id
    this.modules = [];
    this.events = {};
    this.routes = {
      'POST /practice/scenario': request => { this.scenario = request.json(); return {}; },
      'POST /practice/push': request => {
        const { event, data } = request.json();
        for (const socket of this.io.sockets.sockets.values()) this.#reply(socket, event, data, {});
        return {};
      },
      'POST /practice/cut': () => { for (const socket of this.io.sockets.sockets.values()) cut(socket); return {}; },
      'GET /practice/received': () => this.received,
      'POST /practice/clock': request => { this.#moveClock(request.json()); return { now: new Date(now()).toISOString() }; },
    };
    const onRequest = (request, response) => this.#onRequest(request, response);
    this.scheme = tls ? 'https' : 'http';
    this.server = tls ? https.createServer(tls, onRequest) : http.createServer(onRequest);
    this.io = new Server(this.server, { transports: ['websocket'], serveClient: false });
    this.io.on('connection', socket => this.#onConnection(socket));
  }

  // Loads all modules; of the live events only those named in `events`, if that is given.
  async loadFeatures(folder, events) {
    for (const file of fs.readdirSync(folder).filter(file => file.endsWith('.mjs')).sort()) {
      const feature = await import(new URL(file, folder));
      const name = file.slice(0, -4);
      if (!feature.isEvent || !events || events.includes(name)) this.addFeature(feature);
      else this.#switchOff(name, feature);
    }
  }

  // Marks a module's features as disabled; their events get an empty answer.
  #switchOff(name, { features = {}, events = {} }) {
    for (const toggle of [name, ...Object.keys(features)]) this.switched = { ...this.switched, [toggle]: 'disabled' };
    for (const event of Object.keys(events)) this.events[event] = () => ({ [event]: {} });
  }

  addFeature(feature) {
    this.modules.push(feature);
    if (feature.recognise) this.recognise = feature.recognise;
    Object.assign(this.events, feature.events);
    Object.assign(this.routes, feature.routes);
    for (const [pattern, handler] of Object.entries(feature.rest ?? {}))
      this.routes[pattern.replace(' ', ' /rest/')] = request => handler(request, this.#signedIn(request));
  }

  // Merges what all modules export under a name.
  gather(name, ...about) {
    const parts = this.modules.map(feature => feature[name]).map(part => (typeof part === 'function' ? part(...about) : part));
    return parts.reduce((all, part) => merge(all, part ?? {}, true), {});
  }

  // Calls the hook of that name in every module.
  tell(name, ...news) {
    for (const feature of this.modules) {
      try {
        feature[name]?.(...news);
      } catch (error) {
        console.error(`${name}:`, error);
      }
    }
    if (name !== 'onBalance') this.#tellBalances();
  }

  sessionOf(cid) { return [...this.sessions].find(({ player }) => player?.cid === cid); }

  // The session of an HTTP request's player, whose socket may be cut.
  #signedIn({ headers: { cid } }) {
    const player = this.accounts.get(cid);
    if (!player) throw Object.assign(new Error('Please sign in'), { status: 401 });
    return this.sessionOf(cid) ?? { player, practice: this, push: () => false };
  }

  // Notices changes of the players' balances, whichever module made them.
  #tellBalances() {
    for (const session of this.sessions) {
      const { player } = session, known = player?.knownBalances;
      if (!player) continue;
      player.knownBalances = { ...player.currencies };
      for (const [currency, amount] of known ? Object.entries(player.currencies) : []) {
        const before = known[currency] ?? 0;
        if (amount !== before) this.tell('onBalance', session, { currency: Number(currency), before, now: amount });
      }
    }
  }

  #note(event, data) {
    this.received.push({ event, data });
    if (this.received.length > MAX_RECEIVED) this.received.shift();
  }

  #moveClock(time) {
    moveClock(time);
    for (const session of this.sessions) {
      session.push('gotHeartbeat', {}, { client_request_ts: moment() });  // the client sets its clock by this
      if (session.player) this.tell('onClock', session);
    }
  }

  listen(port) {
    return new Promise((resolve, reject) => {
      this.server.once('error', reject);
      this.server.listen(port, '127.0.0.1', () => resolve(this.server.address().port));
    });
  }

  // What the scenario wants done to this reply, counting down its "times".
  #spoil(name) {
    const change = Object.hasOwn(this.scenario, name) ? this.scenario[name] : undefined;
    if (!change || change.times === 0) return {};
    if (change.times) --change.times;
    if (!change.refuse) return change;
    return { status: 500, replace: { error: { code: 500, error: 'refused', message: 'Refused', ...change.refuse } }, ...change };
  }

  #onConnection(socket) {
    const session = {
      id: socket.id,
      origin: `${this.scheme}://${socket.handshake.headers.host}`,
      query: socket.handshake.query,
      player: null,
      practice: this,
      // Returns whether the event went out; a scenario may hold it back.
      push: (event, data, request = {}) => this.#reply(socket, event, data, request),
      get isConnected() { return socket.connected; },
    };
    this.sessions.add(session);
    socket.on('disconnect', () => this.sessions.delete(session));
    socket.onAny(async (event, data) => {
      const request = isObject(data) ? data : {};
      this.#note(event, data);
      if (!Object.hasOwn(this.events, event)) return;
      try {
        session.player ??= this.recognise?.(request, session);
        const isHeard = !this.scenario[event]?.unheard || this.scenario[event].times === 0;
        const replies = isHeard ? await this.events[event](request, session) : { [event]: {} };
        this.#tellBalances();
        for (const [name, reply] of Object.entries(replies ?? {})) await this.#reply(socket, name, reply, request);
      } catch (error) {
        console.error(`${event}:`, error);
      }
    });
  }

  async #reply(socket, name, data, request) {
    const change = this.#spoil(name);
    if (change.delay) await sleep(change.delay);
    if (change.silent || !socket.connected) return false;
    ++this.sent;
    if (change.cut) {
      cut(socket);
      return false;
    }
    if (change.damage) {
      socket.conn.write(`2${JSON.stringify([name, data]).slice(0, -3)}`);
      return false;
    }
    let reply = 'replace' in change ? change.replace : data;
    if (change.merge) reply = merge(reply, change.merge);
    // Only answers are stamped: the client sets its clock by them, as they alone show the latency.
    const { client_request_ts } = request;
    if (isObject(reply) && client_request_ts) reply = { ...reply, server_ts: now(), client_request_ts };
    socket.emit(name, reply);
    return true;
  }

  #findRoute(method, path) {
    const exact = this.routes[`${method} ${path}`];
    if (exact) return { handler: exact, rest: '' };
    for (const [pattern, handler] of Object.entries(this.routes)) {
      const start = pattern.slice(0, -1);
      if (pattern.endsWith('*') && `${method} ${path}`.startsWith(start))
        return { handler, rest: `${method} ${path}`.slice(start.length) };
    }
    return {};
  }

  async #onRequest(request, response) {
    try {
      const url = new URL(request.url, 'http://localhost');
      const path = decodeURIComponent(url.pathname);
      const chunks = [];
      let size = 0;
      for await (const chunk of request) {
        if ((size += chunk.length) > MAX_BODY) return send(response, 413, 'too large');
        chunks.push(chunk);
      }
      const body = Buffer.concat(chunks);
      const { handler, rest } = this.#findRoute(request.method, path);
      if (path.startsWith('/rest/')) this.#note(path, body.toString());
      const change = this.#spoil(path);
      let reply = change.unheard ? undefined : await handler?.({
        path, rest, body, headers: request.headers, query: Object.fromEntries(url.searchParams),
        json: () => JSON.parse(body.toString() || '{}'), origin: `${this.scheme}://${request.headers.host}`, practice: this,
      });
      this.#tellBalances();
      if ((change.delay || change.silent) && !response.closed) {
        this.held.add(response);
        response.on('close', () => this.held.delete(response));
      }
      if (change.delay) await sleep(change.delay);
      if (change.silent) return;
      this.held.delete(response);
      if ('replace' in change) reply = change.replace;
      if (change.merge) reply = merge(reply, change.merge);
      const found = reply !== undefined && reply !== null;
      send(response, change.status ?? (found ? 200 : 404), found ? reply : 'not found', change);
    } catch (error) {
      if (response.headersSent) return response.destroy();
      const isMalformed = error instanceof SyntaxError || error instanceof URIError;
      send(response, error.status ?? (isMalformed ? 400 : 500), String(error.message));
    }
  }
}

function send(response, status, reply, change = {}) {
  const isText = typeof reply === 'string', isBytes = Buffer.isBuffer(reply);
  let bytes = isBytes ? reply : Buffer.from(isText ? reply : JSON.stringify(reply));
  if (change.damage) bytes = bytes.subarray(0, bytes.length / 2);
  response.writeHead(status, {
    'Content-Type': isBytes ? 'application/octet-stream' : isText ? 'text/plain; charset=utf-8' : 'application/json',
    'Content-Length': bytes.length,
  });
  if (!change.cut) return response.end(bytes);
  response.write(bytes.subarray(0, bytes.length / 2), () => response.destroy());
}

function cut(socket) {
  socket.conn.transport.socket.terminate();
}
