import { accounts } from './accounts';
import { characters } from './characters';
import { later } from './later';
import { signIn } from './sign-in';

export const account = [accounts, characters, later, signIn].flat();
