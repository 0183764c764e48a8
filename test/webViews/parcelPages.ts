import { button, type WidgetParts } from '#server/builders/widgets';
import { parcelList, parcels } from '#server/features/gallery/parcels';

/** The parcels N-01 to N-25, in Pune for odd numbers and in Agra for even ones. */
export const records = parcels
  .slice(0, 25)
  .map((parcel) => ({ ...parcel, NO: parcel.NO.replace('N-0', 'N-') }));

/** Builds a list of these parcels with ten rows a page, check boxes and the button "OK". */
export const parcelPages = (id = 'C', { view, ...parts }: WidgetParts = {}) =>
  parcelList(id, 'PAGING', {
    records,
    ...parts,
    view: {
      FLD_RECORDS_PER_PAGE: '10',
      FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
      FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('OK')] },
      ...view,
    },
  });
