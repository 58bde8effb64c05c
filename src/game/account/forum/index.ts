declare module '../../../framework/names' {
  interface ViewKeys {
    discourse_view: 'DiscourseView';
    forum_view: 'ForumView';
  }
}

export { DiscourseView } from './discourse-view';
export { ForumView } from './forum-view';
