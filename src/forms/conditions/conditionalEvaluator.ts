import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import type { ItemDefinition } from '../contract/definition';
import type { FormField } from '../contract/field';
import { VFEC } from '../formEvents';
import { fieldAt, findRows, namesRow } from '../manager/findField';
import type { LiveForm, Row } from '../manager/liveForm';
import { setEnabled, setShown } from '../manager/operations/fieldStates';
import { storedValue } from '../rows/fieldAddress';
import { dataItemsOf, hasRows } from '../rows/rowItems';
import {
  type Condition,
  type ConditionSet,
  conditionSetsOf,
  type FieldAction,
  isMet,
  stepAfter,
} from './conditionSets';

type Test = [set: ConditionSet, condition: Condition];

const valueEvents = [VFEC.CHANGE, VFEC.APP_CHANGE];

/** Lists the fields of repeated rows, each with the id of its sub-form. */
function repeatedFields(items: ItemDefinition[] = []): [itemId: string, multiFormId: string][] {
  return items.flatMap((item) => {
    if (!hasRows(item)) return repeatedFields(item.children);
    return dataItemsOf(item.children ?? []).map(({ itemId = '' }) => [itemId, item.formId ?? '']);
  });
}

/** Shows, hides, enables and disables fields as the values of other fields change. */
export class ConditionalEvaluator {
  /** Holds the tests by the id of their field, so that a change looks at no other field. */
  private readonly tests = new Map<string, Test[]>();
  /** Holds for each set the last result of each of its fields. */
  private readonly addToQueue = new Map<string, Map<string, boolean>>();
  /** These fields have been tested, so it counts as a change when their value is gone. */
  private readonly testedIds = new Set<string>();
  private repeatedIn = new Map<string, string>();

  constructor(
    private readonly formScope: LiveForm,
    private readonly md: Pick<ItemDefinition, 'jsonConf' | 'children'>,
  ) {
    this.init();
  }

  private init(): void {
    for (const set of conditionSetsOf(this.md.jsonConf)) {
      for (const condition of set.conditions) {
        this.tests.set(condition.id, [...(this.tests.get(condition.id) ?? []), [set, condition]]);
      }
    }
    if (this.tests.size === 0) return;
    this.repeatedIn = new Map(repeatedFields(this.md.children));
    this.attachEvalConditions();
  }

  /** Listens to the model, since a registered handler would displace that of business code. */
  private attachEvalConditions(): void {
    const { model } = this.formScope;
    for (const event of valueEvents) model.on(event, this.followChange, this);
    model.on(VFEC.MODEL_DATA_CHANGE, this.evaluateStoredValues, this);
  }

  detach(): void {
    for (const event of [...valueEvents, VFEC.MODEL_DATA_CHANGE]) {
      this.formScope.model.purgeListeners(event, this);
    }
  }

  /** A change handler has run before this, and may have replaced the value. */
  private followChange(event: string, itemId: string, _value: unknown, ...row: Row): void {
    if (this.tests.has(itemId))
      this.evaluateConditions(event, itemId, this.valueAt(itemId, row), ...row);
    // Code may have set all rows of a sub-form at once.
    if (![...this.repeatedIn.values()].includes(itemId)) return;
    const count = findRows(this.formScope, itemId)?.items?.length ?? 0;
    for (let index = 0; index < count; index++) this.evaluateRow(index, itemId);
  }

  evaluateConditions(_event: string, itemId: string, value: unknown, ...row: Row): void {
    const tests = this.tests.get(itemId);
    if (!tests) return;
    if (!namesRow(row)) this.testedIds.add(itemId);
    for (const [set, condition] of tests) {
      try {
        for (const place of this.placesToCheck(set, itemId, row)) {
          this.recordRow(set, itemId, place);
          this.check(set, condition, value, place);
        }
      } catch (error) {
        LOGGER.log('Caught exception', error);
      }
    }
  }

  /** Starts over from the model's values. Otherwise a stored draft would hide what they show. */
  evaluateStoredValues(): void {
    this.addToQueue.clear();
    for (const itemId of this.tests.keys()) {
      for (const row of this.placesOf(itemId)) {
        const value = this.valueAt(itemId, row);
        if (isEmpty(value) && !this.testedIds.has(itemId)) continue;
        this.evaluateConditions(VFEC.MODEL_DATA_CHANGE, itemId, value ?? '', ...row);
      }
    }
  }

  /** Evaluates the stored values of a row that has been drawn after the others. */
  evaluateRow(index: number, multiFormId: string): void {
    for (const itemId of this.tests.keys()) {
      if (this.repeatedIn.get(itemId) !== multiFormId) continue;
      const value = this.valueAt(itemId, [index, multiFormId]);
      if (isEmpty(value)) continue;
      this.evaluateConditions(VFEC.MODEL_DATA_CHANGE, itemId, value, index, multiFormId);
    }
  }

  private valueAt(itemId: string, [index, multiFormId]: Row): unknown {
    return storedValue(this.formScope.model.getModelData(), { itemId, index, multiFormId });
  }

  /** A field of a repeated sub-form has a value in each of its rows. */
  private placesOf(itemId: string): Row[] {
    const multiFormId = this.repeatedIn.get(itemId);
    if (!multiFormId) return [[]];
    const length = findRows(this.formScope, multiFormId)?.items?.length ?? 0;
    return Array.from({ length }, (_, index) => [index, multiFormId]);
  }

  /** A change outside the rows bears on each of them, if the set also tests one of their fields. */
  private placesToCheck({ fields }: ConditionSet, changedId: string, row: Row): Row[] {
    const repeatedId = fields.find((id) => id !== changedId && this.repeatedIn.has(id));
    const places = repeatedId && !namesRow(row) ? this.placesOf(repeatedId) : [];
    return places.length > 0 ? places : [row];
  }

  /**
   * Replaces the results of the set's other repeated fields by those of this row. They are read
   * from the model each time, since a row's index changes when an earlier row is removed.
   */
  private recordRow(set: ConditionSet, changedId: string, row: Row): void {
    const [, multiFormId] = row;
    for (const condition of set.conditions) {
      const { id } = condition;
      const ownFormId = this.repeatedIn.get(id);
      if (id === changedId || !ownFormId || (namesRow(row) && ownFormId !== multiFormId)) continue;
      this.addToQueue.get(set.name)?.delete(id);
      const value = this.valueAt(id, row);
      const met = isMet(condition, value);
      if (isEmpty(value) || stepAfter(set, condition, met) !== 'record') continue;
      this.insertInQueue(set, condition, met);
    }
  }

  private check(set: ConditionSet, condition: Condition, value: unknown, row: Row): void {
    const met = isMet(condition, value);
    const step = stepAfter(set, condition, met);
    if (step === 'forget') this.addToQueue.get(set.name)?.delete(condition.id);
    if (step === 'act' || (step === 'record' && this.insertInQueue(set, condition, met))) {
      this.fieldAction(set.activity, row);
    }
  }

  /** Returns whether the set holds now: all of its fields are recorded, and one met its test. */
  private insertInQueue(set: ConditionSet, { id }: Condition, met: boolean): boolean {
    const results = this.addToQueue.get(set.name) ?? new Map<string, boolean>();
    this.addToQueue.set(set.name, results.set(id, met));
    return results.size === set.conditions.length && [...results.values()].includes(true);
  }

  /** A change in a row acts on that row's field, if the row has one of this id. */
  private fieldAction(activity: FieldAction[], row: Row): void {
    for (const { id, action } of activity) {
      const ownField = fieldAt(this.formScope, id, row);
      const field = ownField ?? fieldAt(this.formScope, id);
      if (action === 'show' || action === 'hide') {
        if (field) this.showField(id, field, action, ownField ? row : []);
        // An export also holds the fields of a shut tab, which may not be drawn.
        else this.formScope.screenView.updateVisibility(undefined, id, action === 'show', ...row);
      }
      if (!field) continue;
      if (action === 'enable' || action === 'disable') this.enableField(field, action);
    }
  }

  private showField(itemId: string, field: FormField, action: 'show' | 'hide', row: Row): void {
    setShown(this.formScope, itemId, field, action === 'show', row);
  }

  private enableField(field: FormField, action: 'enable' | 'disable'): void {
    setEnabled(this.formScope, field, action === 'enable');
  }
}

publish('vq.form.conditionalEvaluator', ConditionalEvaluator);
