// The sign-in services. Each rejects with the service's own failure.

/** What Facebook answers after a login; `accessToken` is missing when the player isn't signed in. */
export interface FacebookAuthResponse {
  accessToken?: string;
  signedRequest?: string;
  userID?: string;
  expiresIn?: number | string;
}

export interface FacebookLogin {
  login(permissions: string[]): Promise<{ authResponse?: FacebookAuthResponse }>;
  status(): Promise<{ authResponse?: FacebookAuthResponse }>;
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
