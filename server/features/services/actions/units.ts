import type { Action } from '../../../core/feature';
import type { Fields } from '../../../core/transport/request';
import { versionOf } from '../../../core/versions';
import type { Service } from '../records/service';
import type { Unit, UnitEntry } from '../records/units';
import { sidesOf } from '../state';
import { askedDiary, operation, recordsIn, recordText, refuse } from './operation';

const isTrue = (value: unknown) => String(value) === 'true';

/** Without a decision, a unit is approved only if that is what its review would send. */
const unitRecord = (unit: Unit, isInReview: boolean) => ({
  consumable_unit_data_id: unit.id,
  slot: unit.slot,
  is_active: unit.isActive,
  // With "false" the seller couldn't fill in the fields.
  is_approved: unit.isApproved ?? (isInReview || ''),
  consumable_unit_fields_data: recordText(unit.fields),
  ...versionOf(unit),
});

/** Both sides answer for all units, so the user must have seen what came from another window or device. */
function checkShown(units: readonly Unit[], fields: Fields): void {
  if (!fields.unit_versions) return;
  const shown = new Map(
    recordsIn(fields, 'unit_versions').map((one) => [
      String(one.consumable_unit_data_id),
      one.VERSION,
    ]),
  );
  if (units.every((unit) => shown.get(unit.id) === versionOf(unit).VERSION)) return;
  refuse(
    'The resources have changed meanwhile, so nothing is saved yet. Check them, and try again.',
  );
}

/** Reads an entry of the seller, who can't approve units. New units have the id "-1". */
function readEntry(entry: Record<string, unknown>, { item }: Service): UnitEntry {
  const id = String(entry.consumable_unit_data_id);
  const values = new Map(Object.entries(Object(entry.consumable_unit_fields_data)));
  const codes = (item.consumable_unit_fields?.elements ?? []).map(({ code }) => code);
  return {
    ...(id !== '-1' && { id }),
    slot: String(entry.slot),
    isActive: isTrue(entry.is_active),
    fields: Object.fromEntries(
      codes.filter((code) => values.has(code)).map((code) => [code, String(values.get(code))]),
    ),
  };
}

/** The operations with which the parties agree on the persons or vehicles for a contract. */
export const units: Record<string, Action> = {
  'GET_CONSUMABLE_UNIT_DATA / VDF_CODE': operation((fields, context) => {
    const diary = askedDiary(fields, context);
    const { all, stage } = diary.units;
    const isReviewer = sidesOf(diary, context).includes('consignee');
    const isInReview = isReviewer && stage === 'WaitingForConsigneeReview';
    return { data: all.map((unit) => ({ ...unitRecord(unit, isInReview), wfStage: stage })) };
  }),
  'UPDATE_CONSUMABLE_IDENTITY_UNIT_DATA / VDF_CODE': operation((fields, context) => {
    const { service, units } = askedDiary(fields, context, 'seller');
    if (units.stage === 'WaitingForConsigneeReview') refuse('The consignee is reviewing them.');
    checkShown(units.all, fields);
    const entries = recordsIn(fields, 'consumable_unit_fields_data');
    const refusal = units.enter(entries.map((entry) => readEntry(entry, service)));
    return refusal ? refuse(refusal) : { message: 'Resources sent for review.' };
  }),
  'APPROVE_OR_REJECT_CONSUMABLE_DATA_BY_CONSIGNEE / VDF_CODE': operation((fields, context) => {
    const { units } = askedDiary(fields, context, 'consignee');
    if (units.stage !== 'WaitingForConsigneeReview') refuse('No resources wait for your review.');
    checkShown(units.all, fields);
    const decisions = recordsIn(fields, 'consumable_data');
    units.review(
      new Map(
        decisions.map((one) => [String(one.consumable_unit_data_id), isTrue(one.is_approved)]),
      ),
    );
    return { message: 'Review saved.' };
  }),
};
