import { labelOf } from '#forms/values/texts/labels';
import { cleanLabel, markers } from '../fields/frame/markers';
import { FormCmpManager } from './cmpManager';
import type { PlacedContainer } from './placedItem';

export interface ItemContainer extends Omit<PlacedContainer, keyof FormCmpManager> {
  itemId: string;
}

/** The base class of the containers that are not forms. They have all members of their item. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The constructor copies the item's members.
export abstract class ItemContainer extends FormCmpManager {
  constructor(config: PlacedContainer) {
    super(config);
  }

  override initialize(): void {
    this.addItem(this.parentContainer);
    if (this.visibleInd === 'N') this.hide();
    this.draw(this.parentContainer);
  }

  protected abstract draw(cell: HTMLElement): void;

  get showsLabel(): boolean {
    return this.hideLabel !== true && this.hideLabel !== 'Y';
  }

  /**
   * Returns the label of the item, or else the given text, as clean markup with the item's marker.
   */
  getLabel(given?: string): string {
    const { text, marker } = labelOf(this, this.formData);
    return cleanLabel(given ?? text) + (marker ? markers[marker] : '');
  }
}
