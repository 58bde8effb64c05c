import $ from 'jquery';
import type { Answers, Path } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { qPostForm, safeMarkup, submitForm } from '../../shell';
import { hasMoreThanMessage, refusalIn } from '../../views/refusals';
import { askInBackground } from '../../views/requests';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { MobileSettings, PushPreferences } from './answers';
import { PushSwitch } from './push-switch';

export type Pane = 'audio' | 'general' | 'fight' | 'alert';

const TABS = [
  { pane: 'audio', text: 'settings.audio' },
  { pane: 'general', text: 'settings.general' },
  { pane: 'fight', text: 'settings.fight' },
  { pane: 'alert', text: 'settings.alerts' },
] as const;

const SOUNDS = [
  {
    key: 'music',
    text: 'settings.music',
    volume_text: 'settings.music_volume',
    toggle: 'music_toggle',
    slider: 'music_slider',
  },
  {
    key: 'snd_fx',
    text: 'settings.effects',
    volume_text: 'settings.effects_volume',
    toggle: 'snd_fx_toggle',
    slider: 'sfx_slider',
  },
] as const;

/** Alerts in the game. They are on unless a flag such as "fight_alert_disabled" is set on the device. */
const ALERTS = [
  { kind: 'fight', text: 'settings.fight_alert_setting' },
  { kind: 'faction_event', text: 'settings.faction_event_alert_setting' },
  { kind: 'bp', text: 'settings.bp_alert_setting' },
] as const;

type AlertKind = (typeof ALERTS)[number]['kind'];
const alertFlagOf = (kind: AlertKind): string => `${kind}_alert_disabled`;

/** The server identifies a loadout by its index here. */
const LOADOUTS = ['Loadout A', 'Loadout B', 'Loadout C'];

/** Content of the settings card. Sounds and alerts are stored on the device, everything else on the server. */
@view<SettingsView>({
  events: {
    'click .tabs > a': 'showPane',
    'click #music_toggle': 'toggleMusic',
    'click #snd_fx_toggle': 'toggleSoundFX',
    'input #music_slider': 'changeMusicVolume',
    'input #sfx_slider': 'changeSoundFXVolume',
    'click #sub_email': 'subscribeEmail',
    'click #unsub_email': 'unsubscribeEmail',
    'click #delete_email': 'deleteEmail',
    'click #save_general_settings': 'saveGeneralSettings',
    'click .loadout-settings-row': 'clickLoadoutRow',
    'click #save_fight_settings': 'saveFightSettings',
    'click .alert-toggle': 'toggleAlert',
    'click #allow_all_push_notifications_toggle': 'toggleAllPush',
    'click .trans_group_notification_toggle': 'togglePushGroup',
  },
})
export class SettingsView extends ZEPView {
  private settings: MobileSettings = {};
  /** The main switch for push messages. `pushGroups` has one for each group of them. */
  private allPush = new PushSwitch(false);
  private pushGroups: Record<string, PushSwitch> = {};

  override render(settings: MobileSettings, pane: Pane = 'audio'): void {
    this.settings = settings;
    this.setElement($('#settings_card'));
    const { trans_notif_prefs: push } = settings;
    const vars = {
      tabs: TABS.map(({ text, ...tab }) => ({ ...tab, title: this.getText(text) })),
      sounds: this.soundVars(),
      alerts: ALERTS.filter(({ kind }) => kind !== 'bp' || flagIn(settings.battle_pass_enabled)).map(
        ({ kind, text }) => ({
          kind,
          title: this.getText(text),
        }),
      ),
      push: push && { ...push, trans_groups: listOf(push.trans_groups) },
    };
    this.$el.html(this.markup('settings_template', 'settings', vars));
    for (const { key, toggle } of SOUNDS) this.setSwitch(toggle, OrrinMobile.isFeatureEnabled(`audio.${key}`));
    for (const { kind } of ALERTS)
      this.setSwitch(`${kind}_alerts_toggle`, !this.framework.isFlagSet(alertFlagOf(kind)));
    const { msg, email_update, subscribed } = settings;
    if (msg) this.drawGeneral(msg, flagIn(email_update) ? 'text-moss' : 'text-blood');
    else this.drawGeneral(flagIn(subscribed) ? '' : this.getText('settings.newsletter'), 'text-ash');
    this.drawFight();
    this.createPushSwitches(push ?? {});
    this.openPane(pane);
  }

  showPane({ currentTarget }: ViewEvent): void {
    this.openPane(currentTarget.dataset.pane as Pane);
  }

  // --- audio

  toggleMusic(): void {
    const isOn = OrrinMobile.toggleSetting('audio.music');
    this.setSwitch('music_toggle', isOn);
    OrrinMobile.logAnalyticsEvent('toggle_music', { state: isOn ? 'on' : 'off' });
    if (isOn) OrrinMobile.playBackgroundMusic();
    else OrrinMobile.pauseBackgroundMusic(true);
  }

  toggleSoundFX(): void {
    const isOn = OrrinMobile.toggleSetting('audio.snd_fx');
    this.setSwitch('snd_fx_toggle', isOn);
    OrrinMobile.logAnalyticsEvent('toggle_soundfx', { state: isOn ? 'on' : 'off' });
    if (isOn) OrrinMobile.playSoundEffect('attribute_refill');
  }

  changeMusicVolume({ currentTarget }: ViewEvent): void {
    OrrinMobile.updateSetting('audio.music_volume', volumeOf(currentTarget));
    OrrinMobile.qSetBackgroundMusicVolume();
  }

  async changeSoundFXVolume({ currentTarget }: ViewEvent): Promise<void> {
    OrrinMobile.updateSetting('audio.snd_fx_volume', volumeOf(currentTarget));
    await OrrinMobile.qSetSoundFXVolume();
    OrrinMobile.playSoundEffect('attribute_refill');
  }

  // --- name and newsletter

  subscribeEmail(tap: ViewEvent): Promise<boolean> {
    return this.changeNewsletter(tap, 'subscribe_email/', { email: this.$('#settings_email').val() });
  }

  unsubscribeEmail(tap: ViewEvent): Promise<boolean> {
    return this.changeNewsletter(tap, 'unsubscribe_email/');
  }

  /** Clears the field, too: otherwise the address would be saved again with the next change of the name. */
  async deleteEmail(tap: ViewEvent): Promise<void> {
    const buttons = $(tap.currentTarget).closest('.buttons');
    if (!(await this.changeNewsletter(tap, 'delete_email/'))) return;
    this.settings = { ...this.settings, email: '', has_email: false, subscribed: false };
    this.$('#settings_email').val('');
    buttons.remove();
  }

  async saveGeneralSettings(tap: ViewEvent): Promise<void> {
    const data = { first_name: this.$('#first_name').val(), email: this.$('#settings_email').val() };
    const answer = await this.submit(tap, 'save_general_settings/', isGeneralSaved, data);
    if (!answer) return;
    this.settings = { ...this.settings, ...answer };
    this.drawGeneral(answer.msg || this.getText('settings.saved'), 'text-moss');
  }

  // --- fights

  clickLoadoutRow({ currentTarget }: ViewEvent): void {
    this.$('.loadout-settings-row').removeClass('active chosen');
    $(currentTarget).addClass('active chosen');
    this.$('#save_fight_settings').removeClass('disabled');
  }

  async saveFightSettings(tap: ViewEvent): Promise<void> {
    const chosen = this.$('.loadout-settings-row.active').attr('data-name') ?? '';
    const loadout = LOADOUTS.indexOf(chosen);
    if (loadout < 0) return;
    const medic_enabled = this.$('#personal_medic_toggle').is(':checked');
    const answer = await this.submit(tap, `save_fight_settings/${loadout}/${medic_enabled ? 1 : 0}`, isSaved);
    if (!answer) return;
    // The answer may leave out fields. Without these values, the next save would send the old ones.
    const user_loadouts = listOf(this.settings.user_loadouts).map((one) => ({ ...one, active: one.name === chosen }));
    this.settings = { ...this.settings, medic_enabled, user_loadouts, ...answer };
    this.drawFight(this.getText('settings.saved'));
  }

  // --- alerts

  toggleAlert({ currentTarget }: ViewEvent): void {
    const { framework } = this;
    const flag = alertFlagOf(currentTarget.dataset.kind as AlertKind);
    framework.setFlag(flag, !framework.isFlagSet(flag));
    this.setSwitch(currentTarget.id, !framework.isFlagSet(flag));
  }

  toggleAllPush(): void {
    const path = 'toggle_all_transactional_notification_preference';
    this.allPush.toggle(() => askInBackground(path), this.drawPush);
  }

  togglePushGroup({ currentTarget }: ViewEvent): void {
    const path = 'toggle_transactional_notification_preference';
    const { group = '' } = currentTarget.dataset;
    this.pushGroups[group]?.toggle(() => askInBackground(path, { data: { group } }), this.drawPush);
  }

  // --- drawing

  private openPane(pane: Pane): void {
    for (const { pane: other } of TABS) {
      this.$(`#settings_${other}`).toggleClass('chosen', other === pane);
      this.$(`#${other}_settings_pane`).toggleClass('hide', other !== pane);
    }
  }

  private setSwitch(id: string, isOn: boolean): void {
    this.$(`#${id}`).prop('checked', isOn);
  }

  private soundVars(): object[] {
    // Older versions of the game didn't store a volume.
    const volumes = { ...this.framework.config('default_game_settings').audio, ...OrrinMobile.fetchSettings().audio };
    return SOUNDS.map(({ key, text, volume_text, ...ids }) => ({
      ...ids,
      title: this.getText(text),
      volume: this.getText(volume_text),
      level: Math.round(10 * volumes[`${key}_volume`]),
    }));
  }

  /** `message` is the result of the last change, or an invitation to the newsletter. */
  private drawGeneral(message: string, color: 'text-moss' | 'text-blood' | 'text-ash'): void {
    const vars = { ...this.settings, message_html: safeMarkup(message), color };
    this.$('#general_settings_pane').html(this.markup('settings_general_template', 'settings', vars));
  }

  private drawFight(message = ''): void {
    const { medic_enabled } = this.settings;
    const user_loadouts = listOf(this.settings.user_loadouts);
    const can_save = user_loadouts.some(({ active }) => active);
    const vars = { user_loadouts, message, can_save };
    this.$('#fight_settings_pane').html(this.markup('settings_fight_template', 'settings', vars));
    this.setSwitch('personal_medic_toggle', flagIn(medic_enabled) ?? false);
  }

  private createPushSwitches({ trans_master_enabled, trans_groups }: PushPreferences): void {
    this.allPush = new PushSwitch(flagIn(trans_master_enabled) ?? false);
    const groups = listOf(trans_groups).map(({ group_name, enabled }) => [
      group_name,
      new PushSwitch(flagIn(enabled) ?? false),
    ]);
    this.pushGroups = Object.fromEntries(groups);
    this.drawPush();
  }

  /** Draws all push switches. The groups look switched off while the main switch is off. */
  private drawPush = (): void => {
    const { isOn } = this.allPush;
    this.setSwitch('allow_all_push_notifications_toggle', isOn);
    for (const group of this.$('.trans_group_notification_toggle')) {
      const checked = isOn && this.pushGroups[group.dataset.group ?? '']?.isOn;
      $(group).prop({ checked, disabled: !isOn });
    }
  };

  // --- requests

  /** Returns whether the server accepted the change. */
  private async changeNewsletter(
    tap: ViewEvent,
    path: 'subscribe_email/' | 'unsubscribe_email/' | 'delete_email/',
    data?: object,
  ): Promise<boolean> {
    const button = $(tap.currentTarget);
    const answer = await this.submit(tap, path, ({ result }) => flagIn(result), data);
    if (!answer) return false;
    button.remove();
    this.$('#email_action_response').attr('class', 'text-moss').html(safeMarkup(answer.msg));
    return true;
  }

  /** Submits a form. Returns undefined after a refusal, whose reason the form shows, or if the card has been closed. */
  private async submit<P extends Path>(
    tap: ViewEvent,
    path: P,
    accept: (answer: Answers[P]) => boolean | string | undefined,
    data?: object,
  ): Promise<Answers[P] | undefined> {
    const isPresent = this.trackPresence();
    $(tap.currentTarget).closest('form').find('.said').empty();
    const answer = await submitForm(tap, () => qPostForm(this, path, data), accept);
    return isPresent() ? answer : undefined;
  }
}

/** Converts a slider's value, "0" to "10", to a volume from 0 to 1. */
const volumeOf = (slider: HTMLElement): number => Number((slider as HTMLInputElement).value) / 10;

const isSaved = (answer: MobileSettings): boolean => !refusalIn(answer, hasMoreThanMessage);

/** A message is a refusal unless the e-mail address was changed. */
const isGeneralSaved = (answer: MobileSettings): boolean =>
  isSaved(answer) && (flagIn(answer.email_update) || !answer.msg);
