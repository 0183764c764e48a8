import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { publishOperations } from '../common/publishOperations';
import type { GridModel } from './grid/recording';
import { currentSide } from './sides';

/** Returns the changed rows of a table as a save sends them. */
export type Conversion = (model: GridModel) => object[];

const conversions = new Map<unknown, Conversion>();

/** Each screen has its own conversion, which scripts of the server call by one name. */
export const offerConversion = (workspaceId: string, convert: Conversion) =>
  conversions.set(workspaceId, convert);

/** A workspace of a server's own shows the log diary or, if only their code has loaded, the units of a service. */
function currentConversion(): Conversion | undefined {
  const prefix = currentSide() === 'Seller' ? '' : 'CONSIGNEE_';
  return (
    conversions.get(workspaceMetadata.getCurrentWorkspaceId()) ??
    conversions.get(`${prefix}LOG_DIARY_WS`) ??
    conversions.get(`${prefix}CONSUMABLE_IDENTITY_WS`)
  );
}

/** The app passes the conversion, since the user may have gone on to another screen during a save. */
export const { convertDatatoArrayofObjects } = publishOperations({
  convertDatatoArrayofObjects: (model: GridModel, convert = currentConversion()): object[] =>
    convert?.(model) ?? [],
});
