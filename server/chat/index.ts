import { colors } from './colors';
import { muted } from './muted';
import { opening } from './opening';

export { greet as chatLine } from './line';
export const chat = [opening, colors, muted].flat();
