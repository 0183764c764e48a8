import { type SampleTypes, WUXFormComponents as Shared } from '#kit/fields/demo/formComponents';

/** Shows the fields of the web page's demonstration, one of each kind. */
export class WUXFormComponents extends Shared {
  protected override get types(): SampleTypes {
    return { ...super.types, 'EMPTY-FIELD': undefined, IMAGE_PICKER: undefined };
  }
}
