import release from '../../../release.json';
import { CDN_URL, fullAddress, PICTURES_URL, SERVER_URL, settings } from './settings';

export const AppConfig = {
  id: settings.app_id,
  /** "dev" enables the developer tools and disables the check for a newer app. */
  env: settings.env === 'dev' ? ('dev' as const) : ('prod' as const),
  name: 'Skarnvald',
  slug: 'skarnvald',
  variant: 'hxqhPrd',
  app_code: 'hxqh',
  group: 'orrin',
  /** The fourth number counts the content updates of one app version. */
  version: release.version,
  unversioned_files: ['.DS_Store', 'md5_list.json', 'game.js', 'libraries.js', 'boot.js'],

  /** Started from the last to the first, because each can rely on those below it. */
  framework_modules: [
    'zep_attribution',
    'zep_view_manager',
    'zep_timer',
    'zep_template_manager',
    'zep_language',
    'zep_social',
    'zep_keyboard',
    'zep_image_manager',
    'zep_media',
    'zep_stats',
    'zep_game',
    'zep_rating',
    'zep_local_notification',
    'zep_firebase_messaging',
    'zep_firebase_analytics',
    'zep_facebook',
    'zep_share',
  ],

  framework_settings: {
    debug: false,
    local_only: false,
    base_url: SERVER_URL,
    cdn_url: PICTURES_URL,
    version_controller: 'mobile/',
    keychain_token_id: 'user_id',
    keychain_namespace: 'tesselplay',
    local_img_dir: 'images',
  },

  platform_settings: {
    ios: {
      app_id: settings.ios_app_id,
      /** The web server inside the app, which serves the packaged images. On a real device it uses port 13464. */
      webserver_url: fullAddress(settings.ios_webserver_url),
    },
    android: {
      scope: ['EMAIL', 'PROFILE'],
      app_id: settings.google.project,
      client_id: settings.google.client_id,
    },
  },

  facebook_settings: {
    app_id: settings.facebook.app_id,
    /** The script that web pages load. */
    sdk_url: settings.facebook.sdk_url,
    app_name: 'Skarnvald',
    graph_version: '2.2',
    permissions: ['public_profile', 'email', 'user_friends'],
    channel: `${SERVER_URL}channel.html`,
  },

  branch_settings: {
    ...settings.branch,
    uri_scheme: 'skarnvaldapp',
  },

  deployment_settings: {
    force_all: false,
    legacy_mode: false,
    ftp_root_dir: release.content_folder,
    root_cdn_url: CDN_URL,
    /** Public key of the build. Content updates must be signed with the matching private key. */
    public_key: release.public_key,
  },

  sentry_settings: {
    attachStacktrace: true,
    autoSessionTracking: true,
    debug: false,
    dsn: settings.crash_reports,
    environment: 'production',
    sampleRate: 1,
    sendDefaultPii: true,
    tracesSampleRate: 0.01,
  },
};
