/*
 * Checks how a drawer list becomes notifications, how a campaign's record is found in its
 * wrapping, and which records count as valid. A listening mediator writes what it hears into a
 * shared list, which is emptied before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { Facade } from '../../../../shared/mvc';
import { RootMediator } from '../framework/mvc';
import { DataProxy } from '../host/DataProxy';
import { campaignOf, parseDrawerData } from './drawer';
import { DrawerEvent } from './events';
import { isValidCampaign } from './help/Campaign';

let told: unknown[];

class Listener extends RootMediator {
  static override readonly NAME = 'Listener';

  override registerNotification() {
    // Only values with a dot in them are listened to.
    const names = Object.values(DrawerEvent).filter((name) => name.includes('.'));
    // Name and body are pushed as two entries, so the expected lists read in pairs.
    return Object.fromEntries(names.map((name) => [name, (body: unknown) => void told.push(name, body)]));
  }
}

beforeEach(() => {
  // The handlers read the variable when they are called, so they write to the new list.
  told = [];
  // A new DataProxy keeps tipGuide from carrying over between rows.
  Facade.getInstance().registerProxy(new DataProxy());
  Facade.getInstance().registerMediator(new Listener());
});

const { HIDE_CAMPAIGN, HIDE_ACHIEVEMENT, ON_GET_CAMPAIGN_DATA_DONE, ON_GET_ACHIEVEMENT_DATA_DONE } = DrawerEvent;

// Each list leads to one notification per kind, the campaign first, and a missing kind is hidden.
// Of two achievements the later counts, so 3 is told and not 1; the entry named 'other' is
// ignored.
test.each([
  { list: [], told: [HIDE_CAMPAIGN, undefined, HIDE_ACHIEVEMENT, undefined], tipGuide: false },
  {
    list: [
      { name: 'achievement', data: 1 },
      { name: 'other', data: 2 },
      { name: 'achievement', data: 3 },
    ],
    told: [HIDE_CAMPAIGN, undefined, ON_GET_ACHIEVEMENT_DATA_DONE, 3],
    tipGuide: true,
  },
  {
    list: [{ name: 'campaign', data: 4 }],
    told: [ON_GET_CAMPAIGN_DATA_DONE, 4, HIDE_ACHIEVEMENT, undefined],
    tipGuide: false,
  },
])('a list replaces both entries: $list', ({ list, told: expected, tipGuide }) => {
  parseDrawerData(list);
  expect([told, DataProxy.getInstance().tipGuide]).toEqual([expected, tipGuide]);
});

test('a campaign is read from whatever the page wraps it in', () => {
  const record = { campaignAd: 'true', campaignAdImg: 'picture.png' };
  // The same object must come back, not a copy, whether it is bare or lies one or two levels deep.
  for (const data of [record, { results: [record] }, { data: { results: [record] } }])
    expect(campaignOf(data)).toBe(record);
});

test.each([
  [{ campaignAd: 'true', campaignAdImg: 'picture.png' }, true],
  [{ campaignAd: 'true', campaignAdImg: '', campaignAdUrl: ['https://host/'] }, true],
  [{ campaignAd: 'TRUE', campaignAdImg: 'picture.png' }, false],
  [{ campaignAd: 'true', campaignAdImg: '', campaignAdUrl: ['', 'https://host/'] }, false],
  [undefined, false],
])('an advert needs something to show: %o', (record, isValid) => {
  // The flag must be 'true' in small letters. Without a picture an address can stand in for it,
  // but an empty first address fails even when a second follows.
  expect(isValidCampaign(record as never)).toBe(isValid);
});
