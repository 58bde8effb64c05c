import { expect, test, vi } from 'vitest';
import { openPage } from '../../testing/page';
import { ZEPRating } from './zep-rating';

test('rating callbacks get the result, and the call returns false if the device has no rating dialog', async () => {
  const openDialog = vi.fn(async () => {});
  ZEPRating.init(await openPage({ rating: { isDialogSupported: () => true, openDialog, openStore: openDialog } }));
  await new Promise<void>((resolve) => ZEPRating.dialogRate(resolve));
  openDialog.mockRejectedValueOnce('too often');
  expect(await new Promise((resolve) => ZEPRating.dialogRate(undefined, resolve))).toBe('too often');

  ZEPRating.init(await openPage());
  expect([ZEPRating.isDialogRateSupported(), ZEPRating.dialogRate()]).toEqual([false, false]);
});
