/**
 * Adds the skill_view key to ViewKeys and re-exports its class.
 */
declare module '../../framework/names' {
  interface ViewKeys {
    skill_view: 'SkillView';
  }
}

export { SkillView } from './skill-view';
