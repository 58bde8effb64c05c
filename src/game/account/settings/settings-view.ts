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

/** Notices in the game. Each is on until its flag, "fight_alert_disabled", is set on the device. */
const ALERTS = [
  { kind: 'fight', text: 'settings.fight_alert_setting' },
  { kind: 'faction_event', text: 'settings.faction_event_alert_setting' },
  { kind: 'bp', text: 'settings.bp_alert_setting' },
] as const;

type AlertKind = (typeof ALERTS)[number]['kind'];
const flagOf = (kind: AlertKind): string => `${kind}_alert_disabled`;

/** As the server counts them. */
const LOADOUTS = ['Loadout A', 'Loadout B', 'Loadout C'];

/** Inside a card. Sounds and notices are set on the device at once, all else is the server's. */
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
  /** Whether push messages come at all, and which groups of them. */
  private allPush = new PushSwitch(false);
  private pushGroups: Record<string, PushSwitch> = {};

  override render(settings: MobileSettings, pane: Pane = 'audio'): void {
    this.settings = settings;
    this.setElement($('#settings_card'));
    const { trans_notif_prefs: push } = settings;
    const vars = {
      tabs: TABS.map(({ text, ...tab }) => ({ ...tab, title: this.getText(text) })),
      sounds: this.sounds(),
      alerts: ALERTS.filter(({ kind }) => kind !== 'bp' || flagIn(settings.battle_pass_enabled)).map(
        ({ kind, text }) => ({
          kind,
          title: this.getText(text),
        }),
      ),
      push: push && { ...push, trans_groups: listOf(push.trans_groups) },
    };
    this.$el.html(this.markup('settings_template', 'settings', vars));
    for (const { key, toggle } of SOUNDS) this.turn(toggle, OrrinMobile.isFeatureEnabled(`audio.${key}`));
    for (const { kind } of ALERTS) this.turn(`${kind}_alerts_toggle`, !this.framework.isFlagSet(flagOf(kind)));
    const { msg, email_update, subscribed } = settings;
    if (msg) this.drawGeneral(msg, flagIn(email_update) ? 'text-moss' : 'text-blood');
    else this.drawGeneral(flagIn(subscribed) ? '' : this.getText('settings.newsletter'), 'text-ash');
    this.drawFight();
    this.keepPush(push ?? {});
    this.open(pane);
  }

  showPane({ currentTarget }: ViewEvent): void {
    this.open(currentTarget.dataset.pane as Pane);
  }

  // --- audio

  toggleMusic(): void {
    const isOn = OrrinMobile.toggleSetting('audio.music');
    this.turn('music_toggle', isOn);
    OrrinMobile.logAnalyticsEvent('toggle_music', { state: isOn ? 'on' : 'off' });
    if (isOn) OrrinMobile.playBackgroundMusic();
    else OrrinMobile.pauseBackgroundMusic(true);
  }

  toggleSoundFX(): void {
    const isOn = OrrinMobile.toggleSetting('audio.snd_fx');
    this.turn('snd_fx_toggle', isOn);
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

  /** What stayed in the field would be saved again with the next change of name. */
  async deleteEmail(tap: ViewEvent): Promise<void> {
    const buttons = $(tap.currentTarget).closest('.buttons');
    if (!(await this.changeNewsletter(tap, 'delete_email/'))) return;
    this.settings = { ...this.settings, email: '', has_email: false, subscribed: false };
    this.$('#settings_email').val('');
    buttons.remove();
  }

  async saveGeneralSettings(tap: ViewEvent): Promise<void> {
    const data = { first_name: this.$('#first_name').val(), email: this.$('#settings_email').val() };
    const answer = await this.send(tap, 'save_general_settings/', verdict, data);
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
    const answer = await this.send(tap, `save_fight_settings/${loadout}/${medic_enabled ? 1 : 0}`, isSaved);
    if (!answer) return;
    // What the answer leaves out would be saved as it was before.
    const user_loadouts = listOf(this.settings.user_loadouts).map((one) => ({ ...one, active: one.name === chosen }));
    this.settings = { ...this.settings, medic_enabled, user_loadouts, ...answer };
    this.drawFight(this.getText('settings.saved'));
  }

  // --- alerts

  toggleAlert({ currentTarget }: ViewEvent): void {
    const { framework } = this;
    const flag = flagOf(currentTarget.dataset.kind as AlertKind);
    framework.setFlag(flag, !framework.isFlagSet(flag));
    this.turn(currentTarget.id, !framework.isFlagSet(flag));
  }

  toggleAllPush(): void {
    const path = 'toggle_all_transactional_notification_preference';
    this.allPush.flip(() => askInBackground(path), this.drawPush);
  }

  togglePushGroup({ currentTarget }: ViewEvent): void {
    const path = 'toggle_transactional_notification_preference';
    const { group = '' } = currentTarget.dataset;
    this.pushGroups[group]?.flip(() => askInBackground(path, { data: { group } }), this.drawPush);
  }

  // --- drawing

  private open(pane: Pane): void {
    for (const { pane: other } of TABS) {
      this.$(`#settings_${other}`).toggleClass('chosen', other === pane);
      this.$(`#${other}_settings_pane`).toggleClass('hide', other !== pane);
    }
  }

  private turn(id: string, isOn: boolean): void {
    this.$(`#${id}`).prop('checked', isOn);
  }

  private sounds(): object[] {
    // An older version of the game may have stored no volume.
    const volumes = { ...this.framework.config('default_game_settings').audio, ...OrrinMobile.fetchSettings().audio };
    return SOUNDS.map(({ key, text, volume_text, ...ids }) => ({
      ...ids,
      title: this.getText(text),
      volume: this.getText(volume_text),
      level: Math.round(10 * volumes[`${key}_volume`]),
    }));
  }

  /** The line tells what has just come of it, or of the newsletter. */
  private drawGeneral(line: string, color: 'text-moss' | 'text-blood' | 'text-ash'): void {
    const vars = { ...this.settings, line_html: safeMarkup(line), color };
    this.$('#general_settings_pane').html(this.markup('settings_general_template', 'settings', vars));
  }

  private drawFight(line = ''): void {
    const { medic_enabled } = this.settings;
    const user_loadouts = listOf(this.settings.user_loadouts);
    const can_save = user_loadouts.some(({ active }) => active);
    const vars = { user_loadouts, line, can_save };
    this.$('#fight_settings_pane').html(this.markup('settings_fight_template', 'settings', vars));
    this.turn('personal_medic_toggle', flagIn(medic_enabled) ?? false);
  }

  private keepPush({ trans_master_enabled, trans_groups }: PushPreferences): void {
    this.allPush = new PushSwitch(flagIn(trans_master_enabled) ?? false);
    const groups = listOf(trans_groups).map(({ group_name, enabled }) => [
      group_name,
      new PushSwitch(flagIn(enabled) ?? false),
    ]);
    this.pushGroups = Object.fromEntries(groups);
    this.drawPush();
  }

  /** Without push messages the groups are off, whatever the player has chosen there. */
  private drawPush = (): void => {
    const { isOn } = this.allPush;
    this.turn('allow_all_push_notifications_toggle', isOn);
    for (const group of this.$('.trans_group_notification_toggle')) {
      const checked = isOn && this.pushGroups[group.dataset.group ?? '']?.isOn;
      $(group).prop({ checked, disabled: !isOn });
    }
  };

  // --- asking

  /** Whether the server agreed. */
  private async changeNewsletter(
    tap: ViewEvent,
    path: 'subscribe_email/' | 'unsubscribe_email/' | 'delete_email/',
    data?: object,
  ): Promise<boolean> {
    const button = $(tap.currentTarget);
    const answer = await this.send(tap, path, ({ result }) => flagIn(result), data);
    if (!answer) return false;
    button.remove();
    this.$('#email_action_response').attr('class', 'text-moss').html(safeMarkup(answer.msg));
    return true;
  }

  /** The answer, unless the server refuses or the card is gone. The form says why it refused. */
  private async send<P extends Path>(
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

/** Sliders give a text from "0" to "10". */
const volumeOf = (slider: HTMLElement): number => Number((slider as HTMLInputElement).value) / 10;

const isSaved = (answer: MobileSettings): boolean => !refusalIn(answer, hasMoreThanMessage);

/** A message without a new address says why nothing was saved. */
const verdict = (answer: MobileSettings): boolean => isSaved(answer) && (flagIn(answer.email_update) || !answer.msg);
