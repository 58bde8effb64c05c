// A small replacement for the Facebook script that web pages load. All sign-ins belong to the same person. This is a
// classic script, so it can't import anything.
{
  const person = { userID: '1', accessToken: 'facebook-web-1', signedRequest: 'signed-1', expiresIn: 5_184_000 };
  const { src } = document.currentScript as HTMLScriptElement;
  let authResponse: typeof person | undefined;

  window.FB = {
    init() {},
    getLoginStatus: (callback) => callback({ authResponse }),
    login(callback) {
      authResponse = person;
      callback({ authResponse });
    },
    logout(callback) {
      authResponse = undefined;
      callback();
    },
    async api(path, method, _params, callback) {
      const answer = await fetch(new URL(path, src), { method });
      callback(answer.ok ? await answer.json() : { error: answer.status });
    },
    /** Confirms every dialog. */
    ui: (_options, callback) => callback({}),
  };
}
