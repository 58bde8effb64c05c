import { accounts } from './accounts';
import { later } from './later';
import { signIn } from './sign-in';

export const account = [accounts, later, signIn].flat();
