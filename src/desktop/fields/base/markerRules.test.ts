/*
 * Checks the label text and the marker together for each kind of label, since one matching rule
 * decides both the marker and the text shown when a label is empty.
 */
import { expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { LabelledItem } from '#forms/values/texts/labels';
import { type LabelKind, markedLabel } from './markerRules';

// The two bundles give one key different texts, so the result shows which was read: "Town" with
// `bundleKey` "own", "City" without one.
VRB.addBundle(VRB.getFWBundleKey(), { LBL_CITY: 'City' });
VRB.addBundle('own', { LBL_CITY: 'Town' });

const [requiredInd, conditionalInd] = ['Y', 'Y'] as const;

// Order decides when both indicators are "Y": "field" gives "conditional", but "label" gives
// "required".
test.each<[LabelKind, LabelledItem, fieldLabel: string, marker: string]>([
  ['field', { displayNmKey: 'CITY', bundleKey: 'own', requiredInd }, 'Town', 'required'],
  ['field', { displayNmKey: 'CITY', requiredInd, conditionalInd }, 'City', 'conditional'],
  ['field', { conditionalInd }, '??', 'conditional'],
  ['field', { requiredInd }, '', 'required'],
  ['field', { plainLbl: 'City', requiredInd: 'N' }, 'City', 'none'],
  ['text', { conditionalInd }, '??', 'none'],
  ['text', { requiredInd }, '', 'none'],
  ['choice', { requiredInd }, '??', 'none'],
  ['choice', { plainLbl: 'City', requiredInd }, 'City', 'none'],
  ['lines', { requiredInd }, '', 'none'],
  ['lines', {}, '??', 'none'],
  ['date', { conditionalInd }, '', 'none'],
  ['label', { plainLbl: 'City', requiredInd, conditionalInd }, 'City', 'required'],
])('a %s of %j reads "%s" and is marked as %s', (kind, item, fieldLabel, marker) => {
  expect(markedLabel(kind, item)).toEqual({ fieldLabel, marker });
});
