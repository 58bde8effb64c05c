import { accounts } from './accounts';
import { characters } from './characters';
import { later } from './later';
import { settings } from './settings';
import { signIn } from './sign-in';

export const account = [accounts, characters, later, settings, signIn].flat();
