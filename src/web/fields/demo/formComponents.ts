import { type SampleTypes, WUXFormComponents as Shared } from '#kit/fields/demo/formComponents';

/** Shows a field of each kind that the web page's demonstration has. */
export class WUXFormComponents extends Shared {
  protected override get types(): SampleTypes {
    return { ...super.types, 'EMPTY-FIELD': undefined, IMAGE_PICKER: undefined };
  }
}
