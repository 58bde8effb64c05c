// Loaded when the first socket is opened. It ships with the app, as the other libraries do.
import { connectSocket } from './platform/socket-client';

Object.assign(window, { connectSocket });
