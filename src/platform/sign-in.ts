// Sign-in services. Their promises reject with the service's own error.

/** `authResponse` is missing or null if the player isn't signed in. */
export interface FacebookLoginAnswer {
  authResponse?: {
    accessToken?: string;
    signedRequest?: string;
    userID?: string;
    expiresIn?: number | string;
  } | null;
}

export interface FacebookLogin {
  login(permissions: string[]): Promise<FacebookLoginAnswer>;
  status(): Promise<FacebookLoginAnswer>;
  logout(): Promise<void>;
  graph(edge: string, permissions: string[]): Promise<unknown>;
  dialog(options: object): Promise<unknown>;
  inviteDialog(options: object): Promise<unknown>;
  setAdvertiserTracking(enabled: boolean): Promise<void>;
  logAppEvent(name: string, params?: object, valueToSum?: number): Promise<void>;
}

export interface GoogleSignIn {
  signIn(): Promise<{ token: string }>;
}

export interface AppleSignIn {
  getToken(): Promise<[accessToken: string, authSecret: string]>;
}

export interface AmazonLogin {
  login(): Promise<void>;
  getToken(): Promise<{ access_token?: string }>;
}

export interface FirebaseAuthentication {
  signInAnonymously(): Promise<void>;
  getIdToken(forceRefresh: boolean): Promise<string>;
}

/** Returns the full text of a service's error in lower case. Only this text contains the reason. */
export function failureText(failure: unknown): string {
  // The message of an error would be missing in its JSON.
  const said = failure instanceof Error ? failure.message : JSON.stringify(failure);
  return String(said).toLowerCase();
}
