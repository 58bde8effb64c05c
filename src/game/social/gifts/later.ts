import { opens, standIn } from '../../shell/stand-in';

declare module '../../../framework/names' {
  interface ViewKeys {
    gifts_share_view: 'GiftsShareView';
    gifts_view: 'GiftsView';
  }
}

export const GiftsShareView = standIn('Send a Gift', {
  /** For one player alone. */
  reRenderShare: opens<[options: { single_share_modal: true; u_id: number | string }]>('gifts_share_view'),
});
export const GiftsView = standIn('Gifts', {
  render: opens<[tab?: 'received' | 'share' | 'wishlist']>('gifts_share_view'),
});
