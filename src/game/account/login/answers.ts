declare module '../../../framework/names' {
  interface Answers {
    /** Requested by its full URL and read as text. */
    'login_tp_user/': { result: boolean; access_token?: string };
    'reset_email/': { txn: boolean; msg?: string };
  }
}

export {};
