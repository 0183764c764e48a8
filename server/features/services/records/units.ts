import { type Service, slotsOf } from './service';

/** A person or vehicle that works for a contract in one of its slots. */
export interface Unit {
  id: string;
  slot: string;
  isActive: boolean;
  /** Undefined until the consignee has decided. */
  isApproved?: boolean;
  /** The values of the item's fields by their codes. */
  fields: Record<string, string>;
}

export type UnitStage = 'AutoCreated' | 'WaitingForConsigneeReview' | 'Approved' | 'Rejected';

/** An entry without an id is a new unit. */
export type UnitEntry = Pick<Unit, 'slot' | 'isActive' | 'fields'> & { id?: string };

/** The units of a service: the active ones, and those that were replaced. */
export class Units {
  stage: UnitStage = 'AutoCreated';
  readonly #service: Service;
  #units: Unit[];

  constructor(service: Service) {
    this.#service = service;
    this.#units = slotsOf(service).map((slot, index) => ({
      id: this.#idOf(index),
      slot,
      isActive: true,
      fields: {},
    }));
  }

  get all(): readonly Unit[] {
    return this.#units;
  }

  /** Stores the seller's entries. If something is missing, it stores nothing and returns the reason. */
  enter(entries: UnitEntry[]): string | undefined {
    const units = structuredClone(this.#units);
    for (const { id, slot, isActive, fields } of entries) {
      const known = units.find((unit) => unit.id === id);
      const hasSlot = units.some((unit) => unit.slot === slot);
      if (id ? !known : !hasSlot) return `There is no resource "${id ?? slot}".`;
      if (!known) units.push({ id: this.#idOf(units.length), slot, isActive, fields });
      else {
        Object.assign(known, { isActive, fields: { ...known.fields, ...fields } });
        // A changed unit has to be approved again, while a rejected one can only be replaced.
        known.isApproved &&= undefined;
      }
    }
    const lack = units.map((unit) => this.#lackOf(unit, units)).find(Boolean);
    if (lack) return lack;
    this.#units = units;
    this.stage = 'WaitingForConsigneeReview';
  }

  /** Stores the consignee's decisions by the units' ids. All others are approved, unless they were rejected before. */
  review(decisions: Map<string, boolean>): void {
    for (const unit of this.#units) {
      unit.isApproved = decisions.get(unit.id) ?? unit.isApproved ?? true;
    }
    const isComplete = this.#units.every(({ isActive, isApproved }) => !isActive || isApproved);
    this.stage = isComplete ? 'Approved' : 'Rejected';
  }

  #idOf(index: number): string {
    return `${this.#service.key}${String(index + 1).padStart(3, '0')}`;
  }

  /** Returns why an active unit is invalid, or undefined. Each slot can only have one. */
  #lackOf({ id, slot, isActive, fields }: Unit, units: Unit[]): string | undefined {
    if (!isActive) return undefined;
    const isDouble = units.some(
      (other) => other.isActive && other.slot === slot && other.id !== id,
    );
    if (isDouble) return `${slot} has two active resources.`;
    for (const field of this.#service.item.consumable_unit_fields?.elements ?? []) {
      const value = fields[field.code]?.trim() ?? '';
      if (!value) return `${slot} lacks its ${field.display_name}`;
      if (field.data_type === 'integer' && !/^\d+$/.test(value)) {
        return `"${value}" is no whole number.`;
      }
    }
  }
}
