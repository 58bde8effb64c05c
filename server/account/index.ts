import { accounts } from './accounts';
import { characters } from './characters';
import { forums } from './forum';
import { linking } from './linking';
import { settings } from './settings';
import { signIn } from './sign-in';
import { staff } from './staff';
import { support } from './support';
import { surveys } from './survey';

export const account = [accounts, characters, forums, linking, settings, signIn, staff, support, surveys].flat();
