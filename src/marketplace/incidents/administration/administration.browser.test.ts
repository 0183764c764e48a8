/*
 * Checks the pure parts behind the administrators' lists: which fields a list sends for the
 * choices above it, which standing a seller's flags give, and how the values that group records
 * become titled markup.
 */
import { expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { fieldsFor } from './listFields';
import { groupTitles, nameGroups, standingOf } from './watchRecords';

// A missing version counts as 3.0, and an empty officer adds no DCEO_ID. For the user's own
// incidents VERSION is left out everywhere, so a list that can't show them sends no field at all.
it.each([
  ['nothing above the lists', {}, 'ESCALATED_APP', { VERSION: '3.0' }],
  ['all', { version: '3.0', officerId: '' }, 'ADMIN_INCIDENT_APP', { VERSION: '3.0' }],
  [
    'an earlier version and an officer',
    { version: '2.0', officerId: 'dceo2' },
    undefined,
    { VERSION: '2.0', DCEO_ID: 'dceo2' },
  ],
  ['the own', { version: 'RAISED_BY_ME' }, 'ADMIN_INCIDENT_APP', { CREATED_BY: 'admin1' }],
  ['the own, which only one list has', { version: 'RAISED_BY_ME' }, 'ESCALATED_APP', {}],
])('with %s, a list asks so', (_, choice, widgetId, fields) => {
  expect(fieldsFor(choice, 'admin1', widgetId)).toEqual(fields);
});

// The order of the flags decides, so a notified seller who is also suspended is "Notified". "No
// Action" needs an "N" for the watch list and empty other flags: an "N" in one of those is a
// filled string too, and gives undefined.
it.each([
  [{ watchlist_status: 'Y', disabled_status: 'Y' }, 'Watchlisted'],
  [{ watchlist_status: 'N', defaulter_status: 'Y', blacklist_status: 'Y' }, 'Notified'],
  [{ blacklist_status: 'Y' }, 'Suspended'],
  [{ disabled_status: 'Y' }, 'Disabled'],
  [{ watchlist_status: 'N', defaulter_status: '' }, 'No Action'],
  [{ watchlist_status: 'N', defaulter_status: 'N' }, undefined],
  [{}, undefined],
])('a seller with %o is "%s"', (record, standing) => {
  expect(standingOf(record)).toBe(standing);
});

it('a group is named after its column, and a name stays text', () => {
  VRB.addBundle('watch', { LBL_BUYER: 'Buyer' });
  // The first column for "name" has no display name key and is passed over for the second. The key
  // of "city" has no text in the bundle, so its values get no label.
  const view = {
    FLD_BUNDLE_KEY: 'watch',
    FLD_GROUPING_COLUMNS: ['name', 'city'],
    FLD_COLUMN_LIST: [
      { FLD_COLUMN_ID: 'name' },
      { FLD_COLUMN_ID: 'name', FLD_COLUMN_DISPLAY_NAME_KEY: 'BUYER' },
      { FLD_COLUMN_ID: 'city', FLD_COLUMN_DISPLAY_NAME_KEY: 'UNKNOWN' },
    ],
  };
  const namesWith = (title: (name: unknown) => string) => {
    // New records for each call, because nameGroups overwrites them and a second run would put the
    // label twice.
    const records = [{ name: '<img src=x> &amp; co', city: 'Pune' }, { name: '' }];
    nameGroups(records, view, title);
    return records.map(({ name, city }) => [name, city]);
  };
  expect(namesWith(groupTitles.seller)).toEqual([
    ['Buyer: &lt;img src=x&gt; &amp; co', 'Pune'],
    ['Buyer: ', ''],
  ]);
  expect(namesWith(groupTitles.buyer)).toEqual([
    ['Buyer: <b>&lt;img src=x&gt; &amp; co</b>', '<b>Pune</b>'],
    ['Buyer: <b>-</b>', '<b>-</b>'],
  ]);
});
