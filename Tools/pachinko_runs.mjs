// Drops balls on the pachinko board until each start hole, bucket and number of bumper hits has some runs that look
// good. The client only plays them, so a run ends where the server has decided. What is in the way is read from the
// board's template; chance comes from a seed, and the same board gives the same runs.
import fs from 'node:fs';
import { seeded } from './PracticeServer/chance.mjs';

export const HITS = [[0, 0], [1, 0], [0, 1], [2, 0], [0, 2], [1, 1]];
const RUNS = 3, TRIES = 12000;
const BALL = 21, RADIUS = { Peg: 12, Post: 9, Bumper: 62 };
const GRAVITY = 1500, STEP = 1 / 300, BOUNCE = 0.52, LONGEST = 5.5, SHORTEST = 1.8;  // seconds as shown
const SLOW_FROM = -110, SLOW_AT = -215, SLOW_TO = -300, SLOWEST = 1.6;  // over the posts it takes its time, and then drops
const TOLERANCE = 0.6;

const near = (a, b, part) => a + (b - a) * part;

function readBoard(file) {
  const parts = [...fs.readFileSync(file, 'utf8').matchAll(/template="(\w+)"[^>]*? position="(-?[\d.]+) (-?[\d.]+)"/g)]
    .map(([, kind, x, y]) => ({ kind, x: Number(x), y: Number(y) }));
  const of = kind => parts.filter(part => part.kind === kind);
  for (const part of parts) part.reach = RADIUS[part.kind] + BALL;
  return { holes: of('Hole'), buckets: of('Bucket'), bumpers: of('Bumper'), solid: parts.filter(({ reach }) => reach) };
}

// One fall. Where a ball bounces is left to chance, which is a little on the side of where it shall go.
function drop(board, { start, bucket, hits }, random) {
  const { holes, buckets, bumpers, solid } = board;
  const half = (buckets[1].x - buckets[0].x) / 2, wall = buckets.at(-1).x + half - BALL, floor = buckets[0].y;
  const lost = bumpers[0].y - RADIUS.Bumper - 2 * BALL;  // below this a ball can't get back up to the bumpers
  const left = [...hits], told = {}, path = [];
  let { x, y } = holes[start], vx = (random() - 0.5) * 120, vy = 0, shown = 0, last;
  while (shown < LONGEST) {
    path.push([shown, x, y]);
    if (y <= floor) return shown > SHORTEST && Math.abs(x - buckets[bucket].x) < half - BALL ? { path, told } : undefined;
    if (y < lost && left.some(count => count > 0)) return undefined;
    const slow = Math.max(0, Math.min((SLOW_FROM - y) / (SLOW_FROM - SLOW_AT), (y - SLOW_TO) / (SLOW_AT - SLOW_TO)));
    shown += STEP * near(1, SLOWEST, slow);
    vy -= GRAVITY * STEP;
    x += vx * STEP;
    y += vy * STEP;
    if (Math.abs(x) > wall) {
      x = Math.sign(x) * wall;
      vx *= -BOUNCE;
    }
    if (last && Math.abs(y - last.y) > last.reach + 3) last = undefined;
    for (const part of solid) {
      const { reach } = part, dy = y - part.y;
      if (dy > reach + 3 || dy < -reach - 3) continue;
      const dx = x - part.x, square = dx * dx + dy * dy;
      if (square >= reach * reach) {
        if (last === part && square > (reach + 3) ** 2) last = undefined;
        continue;
      }
      const distance = Math.sqrt(square), nx = dx / distance, ny = dy / distance, into = vx * nx + vy * ny;
      x = part.x + nx * reach;
      y = part.y + ny * reach;
      if (into >= 0) continue;
      const isBumper = part.kind === 'Bumper', index = isBumper ? bumpers.indexOf(part) : -1;
      if (isBumper && last !== part && --left[index] < 0) return undefined;
      const wanted = left.findIndex(count => count > 0), aim = wanted < 0 ? buckets[bucket].x : bumpers[wanted].x;
      vx -= (1 + BOUNCE) * into * nx;
      vy -= (1 + BOUNCE) * into * ny;
      const way = Math.sign(aim - x), lean = near(-0.5, 1, random());
      if (isBumper) {
        if (last !== part) told[shown.toFixed(3)] = index;
        // The bumper kicks the ball in an arc to the next one.
        vy = near(480, 760, random()) * (ny > -0.3 ? 1 : -0.3);
        vx = wanted < 0 ? nx * 420 + way * lean * 160 : ((aim - x) * GRAVITY) / (2 * Math.abs(vy)) + (random() - 0.5) * 50;
      } else if (last !== part) {
        vx += way * lean * Math.min(230, 30 + Math.abs(aim - x) * 0.6);
      }
      last = part;
    }
  }
  return undefined;
}

// Leaves out the points that lie on the line between their neighbours.
function thinned(path) {
  const kept = new Set([0, path.length - 1]), open = [[0, path.length - 1]];
  while (open.length) {
    const [from, to] = open.pop(), [t0, x0, y0] = path[from], [t1, x1, y1] = path[to];
    let worst = TOLERANCE, at = 0;
    for (let i = from + 1; i < to; ++i) {
      const part = (path[i][0] - t0) / (t1 - t0);
      const off = Math.hypot(path[i][1] - near(x0, x1, part), path[i][2] - near(y0, y1, part));
      if (off > worst) [worst, at] = [off, i];
    }
    if (!at) continue;
    kept.add(at);
    open.push([from, at], [at, to]);
  }
  return path.filter((_, i) => kept.has(i));
}

const curve = (path, axis) => Object.fromEntries(path.map(point => [point[0].toFixed(3), Math.round(point[axis] * 10) / 10]));

// The board is the same from both sides, and so are its runs.
const mirrored = ({ path, told }) =>
  ({ path: path.map(([time, x, y]) => [time, -x, y]), told: Object.fromEntries(Object.entries(told).map(([time, bumper]) => [time, 1 - bumper])) });

export function makeRuns(boardFile) {
  const board = readBoard(boardFile), random = seeded('pachinko'), files = {}, manifest = {};
  const lastHole = board.holes.length - 1, lastBucket = board.buckets.length - 1;
  const add = (start, bucket, hits, { path, told }) => {
    const key = `start_index_${start}_end_bucket_index_${bucket}_bumpers_${hits.join('_')}`, number = manifest[key] ?? 0;
    manifest[key] = number + 1;
    files[`pachinko_run_${key}_(${number}).json`] =
      JSON.stringify({ curve_x: curve(path, 1), curve_y: curve(path, 2), bumper_hits: told });
  };
  for (let start = 0; start <= lastHole / 2; ++start) {
    for (let bucket = 0; bucket <= lastBucket; ++bucket) {
      for (const hits of HITS) {
        for (let tries = TRIES, found = 0; tries > 0 && found < RUNS; --tries) {
          const run = drop(board, { start, bucket, hits }, random);
          if (!run) continue;
          ++found;
          run.path = thinned(run.path);
          add(start, bucket, hits, run);
          if (start < lastHole / 2) add(lastHole - start, lastBucket - bucket, hits.toReversed(), mirrored(run));
        }
      }
    }
  }
  return { 'PachinkoAnimationRunsManifest.json': JSON.stringify(manifest), ...files };
}
