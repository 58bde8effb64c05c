// The socket library, loaded when the first connection is opened. Like the other libraries, it is part of the app.
import { connectSocket } from './platform/socket-client';

Object.assign(window, { connectSocket });
