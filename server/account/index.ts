import { later } from './later';
import { signIn } from './sign-in';

export const account = [signIn, later].flat();
