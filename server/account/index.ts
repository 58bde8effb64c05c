import { accountLater } from './later';
import { signIn } from './sign-in';

export const account = [signIn, accountLater].flat();
