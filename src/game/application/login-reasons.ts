/** Why the login screen is shown; analytics get it. */
export type LoginReason =
  | 'auth_check_false'
  | 'failed_auth'
  | 'load_user_error'
  | 'no_user_server_response'
  | 'invalid_server_response'
  | 'failed_fb_relogin'
  | 'home_view_not_authd';
