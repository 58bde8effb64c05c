import { inlineCard } from '../application/navigation/screens';

/** Tells over the whole page what came of something, mostly in the server's words. */
export const say = (msg: string): void => inlineCard().render('modal', msg, true);
