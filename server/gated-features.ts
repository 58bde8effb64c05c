import { answers } from './answers';

export const gatedFeatures = answers({
  'save_gated_unlocked_state/': ({ player, text }) => {
    const { gated_features } = player.extraFields;
    if (gated_features) Object.assign(gated_features.has_seen_feature_unlocked, JSON.parse(text('locked_states')));
    return {};
  },
});
