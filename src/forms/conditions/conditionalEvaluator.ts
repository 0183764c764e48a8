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

/** Returns the fields of repeated rows, each with the id of its sub-form. */
function repeatedFields(items: ItemDefinition[] = []): [itemId: string, multiFormId: string][] {
  return items.flatMap((item) => {
    if (!hasRows(item)) return repeatedFields(item.children);
    return dataItemsOf(item.children ?? []).map(({ itemId = '' }) => [itemId, item.formId ?? '']);
  });
}

/** Shows, hides, enables and disables fields as the values of other fields change. */
export class ConditionalEvaluator {
  /** The tests by the id of their field, so that a change runs only those of its own field. */
  private readonly tests = new Map<string, Test[]>();
  /** The last result of each field, for each set. */
  private readonly addToQueue = new Map<string, Map<string, boolean>>();
  /** The ids of tested fields. For these, an empty value also counts as a change. */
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

  /** Listens to the model, because a registered handler would replace that of business code. */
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
        for (const checkedRow of this.rowsToCheck(set, itemId, row)) {
          this.recordRow(set, itemId, checkedRow);
          this.check(set, condition, value, checkedRow);
        }
      } catch (error) {
        LOGGER.log('Caught exception', error);
      }
    }
  }

  /**
   * Starts again with the model's values, because a stored draft would otherwise hide their effect.
   */
  evaluateStoredValues(): void {
    this.addToQueue.clear();
    for (const itemId of this.tests.keys()) {
      for (const row of this.rowsOf(itemId)) {
        const value = this.valueAt(itemId, row);
        if (isEmpty(value) && !this.testedIds.has(itemId)) continue;
        this.evaluateConditions(VFEC.MODEL_DATA_CHANGE, itemId, value ?? '', ...row);
      }
    }
  }

  /** Evaluates the stored values of a row that has been added later. */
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

  /**
   * Returns the rows with a value of the field. Only a field of a repeated sub-form has several.
   */
  private rowsOf(itemId: string): Row[] {
    const multiFormId = this.repeatedIn.get(itemId);
    if (!multiFormId) return [[]];
    const length = findRows(this.formScope, multiFormId)?.items?.length ?? 0;
    return Array.from({ length }, (_, index) => [index, multiFormId]);
  }

  /**
   * Returns the rows for which a change has to be checked. A change outside the rows affects all of
   * them, if the set also tests one of their fields.
   */
  private rowsToCheck({ fields }: ConditionSet, changedId: string, row: Row): Row[] {
    const repeatedId = fields.find((id) => id !== changedId && this.repeatedIn.has(id));
    const rows = repeatedId && !namesRow(row) ? this.rowsOf(repeatedId) : [];
    return rows.length > 0 ? rows : [row];
  }

  /**
   * Replaces the results of the set's other repeated fields with those of this row. They are read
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

  /**
   * Returns whether the set applies now: all of its fields have a result, and one of them has
   * passed its test.
   */
  private insertInQueue(set: ConditionSet, { id }: Condition, met: boolean): boolean {
    const results = this.addToQueue.get(set.name) ?? new Map<string, boolean>();
    this.addToQueue.set(set.name, results.set(id, met));
    return results.size === set.conditions.length && [...results.values()].includes(true);
  }

  /**
   * After a change in a row, the field with this id in the same row is affected, if there is one.
   */
  private fieldAction(activity: FieldAction[], row: Row): void {
    for (const { id, action } of activity) {
      const ownField = fieldAt(this.formScope, id, row);
      const field = ownField ?? fieldAt(this.formScope, id);
      if (action === 'show' || action === 'hide') {
        if (field) this.showField(id, field, action, ownField ? row : []);
        // An export also contains the fields of a closed tab, which may not be drawn.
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
    // The user could not mend what an earlier check has marked.
    if (action === 'disable') field.clearInvalid?.();
  }
}

publish('vq.form.conditionalEvaluator', ConditionalEvaluator);
