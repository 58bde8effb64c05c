import { colors } from './colors';
import { codes } from './groups/codes';
import { muted } from './muted';
import { opening } from './opening';

export { connectToChat } from './connection';
export const chat = [opening, colors, muted, codes].flat();
