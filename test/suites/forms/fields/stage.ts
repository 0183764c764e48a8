import { expect, vi } from 'vitest';
import type { Mode } from '#forms/contract/definition';
import { VFEC } from '#forms/formEvents';
import type { FormConfig } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { form, item, rows } from '#server/builders/forms';
import { openMarket } from '../../../market/market';
import { newFormId, openForm } from '../stage';
import type { FieldsDriver } from './driver';
import type { Feature, FieldKind, Sample } from './kind';

export const itemId = 'THING';
export const label = 'Our thing';

export const entryOf = ({ entered, shown }: Sample): string => entered ?? shown;

export const textOf = ({ viewed, shown }: Sample, mode: Mode): string =>
  (mode === 'view' && viewed) || shown;

const hidden = (sample: Sample): Sample => ({
  ...sample,
  shown: '',
  viewed: textOf(sample, 'view'),
  entered: entryOf(sample),
});

/** Serves forms with one field of a kind, and opens them. */
export class FieldStage {
  readonly kind: FieldKind;
  private readonly hidesStored: boolean;

  constructor(
    readonly driver: FieldsDriver,
    kind: FieldKind,
  ) {
    const { blank, itemType } = kind;
    const samples = driver.samples?.[itemType] ?? kind.samples;
    this.hidesStored = driver.hidesStored?.includes(itemType) ?? false;
    this.kind = {
      ...kind,
      samples: this.hidesStored ? [hidden(samples[0]), hidden(samples[1])] : samples,
      blank: driver.blanks?.[itemType] ?? blank,
      lacks: [...(kind.lacks ?? []), ...(driver.lacks?.[itemType] ?? [])],
    };
  }

  /** Returns the modes in which the binding draws this kind. */
  get modes(): Mode[] {
    const modes: Mode[] = ['edit', 'view'];
    return modes.filter((mode) => !this.driver.undrawn[mode].includes(this.kind.itemType));
  }

  has(...features: Feature[]): boolean {
    return !features.some((feature) => this.kind.lacks?.includes(feature));
  }

  /** Returns what the user sees after entering this. */
  afterEntry(sample: Sample): Sample {
    return this.hidesStored ? { ...sample, shown: entryOf(sample) } : sample;
  }

  /** Returns the CHANGE events that are raised when code sets only this value. */
  changesByCode(value: unknown, ...row: unknown[]): unknown[][] {
    const areTold = this.driver.tellsCodeValue?.includes(this.kind.itemType);
    return areTold ? [[value, ...row]] : [];
  }

  /** Serves one form with the field, and another with two rows of it. */
  async serve(properties: object = {}) {
    const { itemType, market } = this.kind;
    const field = item(itemId, itemType, {
      plainLbl: label,
      ...this.kind.properties,
      ...properties,
    });
    const [single, row] = [form(newFormId(), [field]), form(newFormId(), [field])];
    const repeated = form(newFormId(), [rows(row, 2)]);
    await openMarket({ ...market, forms: [single, row, repeated] });

    const open = (stored?: unknown, config?: FormConfig) => {
      const modelData = stored === undefined ? {} : { [itemId]: structuredClone(stored) };
      return this.openForm({ formId: single.id, modelData, ...config });
    };
    const openRows = (stored: unknown, config?: FormConfig) => {
      const modelData: ModelData = {
        [row.id]: { [itemId]: [structuredClone(stored), structuredClone(stored)] },
      };
      return this.openForm({ formId: repeated.id, modelData, ...config });
    };
    return { open, openRows, rowsId: row.id };
  }

  async open(stored?: unknown, properties?: object) {
    return (await this.serve(properties)).open(stored);
  }

  private async openForm(config: FormConfig) {
    const manager = await openForm(config);
    const changed = vi.fn();
    manager.registerHandler(VFEC.CHANGE, itemId, (_form, _event, _id, ...rest) => changed(...rest));
    const fieldAt = (index?: number) => this.driver.field(manager, itemId, index);
    return {
      manager,
      field: await vi.waitFor(() => fieldAt()),
      fieldAt,
      /** Records the value of each CHANGE, and in a row also its index and sub-form. */
      changed,
      /** Enters a value like a user, or sets it in the model if users can't enter it. */
      fill: async (sample: Sample) => {
        if (this.has('input')) await fieldAt().enter(entryOf(sample));
        else manager.model.setValue(itemId, structuredClone(sample.stored));
      },
      stored: () => manager.model.getValue(itemId),
      untilShown: (text: string, index?: number) =>
        expect.poll(() => fieldAt(index).shown()).toBe(text),
    };
  }
}
