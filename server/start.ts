// Starts the local game server: npm start -- --target android --tutorial quest_intro --locked --veteran --begin
// level=12 --event battle
import { join } from 'node:path';
import { ROOT } from '../tools/content';
import { readOptions, stop } from '../tools/mistakes';
import type { DeviceTarget } from './device';
import { isPhase, PHASES, startPhase } from './event-battles/clock';
import { createServer } from './index';
import { TUTORIAL_STAGES } from './tutorial';
import { readBeginning } from './world/beginning';

const DEVICES: DeviceTarget[] = ['android', 'ios', 'amazon-fireos'];

const { target, tutorial, locked, veteran, begin, event } = readOptions({
  target: { type: 'string' },
  tutorial: { type: 'string' },
  locked: { type: 'boolean' },
  veteran: { type: 'boolean' },
  begin: { type: 'string' },
  event: { type: 'string' },
});
const device = DEVICES.find((name) => name === target);
if (target && !device) stop(`There is no target ${target}, only ${DEVICES.join(', ')}.`);

if (tutorial && !TUTORIAL_STAGES.includes(tutorial))
  stop(`The tutorial has no stage ${tutorial}, only ${TUTORIAL_STAGES.join(', ')}.`);

const beginning = begin === undefined ? {} : readBeginning(begin);
if (typeof beginning === 'string') stop(beginning);

if (event !== undefined && !isPhase(event)) stop(`There is no phase ${event}, only ${Object.keys(PHASES).join(', ')}.`);

const port = Number(process.env.PORT ?? 8080);
// The client only starts automatically on these ports.
if (!(port >= 8000 && port <= 8999)) stop('PORT must be from 8000 to 8999.');

const folder = join(ROOT, '.local', device ?? '');
const { url, world } = await createServer({ port, device, folder }).catch((error) => {
  return stop(
    error.code === 'EADDRINUSE' ? `Port ${port} is in use. Choose another one from 8000 to 8999 with PORT.` : error,
  );
});
world.firstStage = tutorial;
world.hasLockedFeatures = locked ?? false;
world.hasVeterans = veteran ?? false;
world.beginning = beginning;
if (event !== undefined) startPhase(world, event);
console.log(`Skarnvald runs at ${url}`);
