declare module '../../../framework/names' {
  interface ViewKeys {
    login_view: 'LoginView';
  }
}

export { LoginView } from './login-view';
export { PasswordResetView } from './password-reset-view';
export { StoryBoardView } from './story-board-view';
