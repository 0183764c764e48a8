import { runSafely } from '#core/log/runSafely';
import { stringToBoolean } from '#core/values/flags';
import type { ModelData } from '#forms/model/modelData';
import { nameRow } from '#kit/document/forms/nameRow';
import { $ } from '#kit/document/jquery';
import { createBox } from '../cells';
import type { FormCmpManager } from '../cmpManager';
import { type DrawnItem, ItemIndex } from '../itemIndex';
import './drawnRow.css';

const waitingClass = 'vq-form__row--waiting';

export interface RowElements {
  element: HTMLElement;
  /** The part of the row's element that holds its fields. */
  fields: HTMLElement;
}

/** Gets the index that the row has by then. */
export type RowStep = (index: number) => void;

/** One row of a sub-form or of a table of rows. Its fields may come later than its element. */
export class DrawnRow {
  readonly element: HTMLElement;
  private readonly fields: HTMLElement;
  private readonly itemIndex: ItemIndex;
  private index = 0;
  /** Missing once the row's fields are built. */
  private waiting?: {
    steps: RowStep[];
    /** The values to which a reset returns. The model may get others before the fields are there. */
    start: ModelData;
  };
  /** Holds the fields until they come onto the page. */
  private offPage?: HTMLElement;

  constructor(
    { element, fields }: RowElements,
    private readonly container: Pick<
      FormCmpManager,
      'itemIndex' | 'childItems' | 'ncollayout' | 'renderChildItems'
    >,
    private readonly multiFormId: string,
  ) {
    this.element = element;
    this.fields = fields;
    this.itemIndex = new ItemIndex(container.itemIndex);
  }

  get isWaiting(): boolean {
    return this.waiting !== undefined;
  }

  /** True if the fields are built, but not on the page yet. */
  get isOffPage(): boolean {
    return this.offPage !== undefined;
  }

  /** Sets the index of the row on its element and on all its components. */
  number(index: number): void {
    this.index = index;
    this.element.dataset.itemId = `${this.multiFormId}_${index}`;
    this.element.dataset.itemIndex = String(index);
    for (const item of this.itemIndex.items()) item.multiFormIndex = index;
    this.name();
  }

  drawAtOnce(): void {
    this.buildFields(this.fields);
    this.name();
  }

  /** Leaves the fields for later. Until then the row only takes up their room. */
  drawLater(start: ModelData): void {
    this.waiting = { steps: [], start };
    this.element.classList.add(waitingClass);
  }

  whenDrawn(step: RowStep): void {
    if (this.waiting) this.waiting.steps.push(step);
    else step(this.index);
  }

  /** Builds the fields if they are still missing, and runs the steps for them. */
  build(): void {
    if (!this.waiting) return;
    const { steps, start } = this.waiting;
    this.waiting = undefined;
    const offPage = createBox('');
    this.buildFields(offPage);
    for (const field of this.itemIndex.items() as (DrawnItem & { initialValue?: unknown })[]) {
      if ('initialValue' in field) field.initialValue = start[field.itemId ?? ''] ?? '';
    }
    for (const step of steps) runSafely(() => step(this.index));
    this.offPage = offPage;
  }

  /** Puts the built fields onto the page. */
  attach(): void {
    if (!this.offPage) return;
    this.fields.append(...this.offPage.children);
    this.offPage = undefined;
    this.element.classList.remove(waitingClass);
    this.name();
  }

  draw(): void {
    this.build();
    this.attach();
  }

  find(itemId: string): DrawnItem | undefined {
    return this.itemIndex.find(itemId);
  }

  remove(): void {
    this.itemIndex.end();
    // The fields end with the element, so they have to be in it.
    this.attach();
    $(this.element).remove();
  }

  /** A value without a label at the start of a row is its title. */
  private name(): void {
    const [first] = this.container.childItems ?? [];
    const cell = `[data-item-id="${CSS.escape(first?.itemId ?? '')}"]`;
    const title = this.fields.querySelector(`${cell} .vq-form__static`);
    nameRow(this.element, this.index, stringToBoolean(first?.hideLabel) ? title : null);
  }

  private buildFields(parent: HTMLElement): void {
    this.container.ncollayout(parent);
    this.container.renderChildItems(parent, this.index, this.multiFormId, this.itemIndex);
  }
}
