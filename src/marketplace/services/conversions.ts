import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { publishOperations } from '../common/publishOperations';
import type { GridModel } from './grid/recording';

/** Returns the changed rows of a table as a save sends them. */
export type Conversion = (model: GridModel) => object[];

const conversions = new Map<unknown, Conversion>();

/** Each screen has its own conversion, which scripts of the server call by one name. */
export const offerConversion = (workspaceId: string, convert: Conversion) =>
  conversions.set(workspaceId, convert);

/** The app passes the conversion, since the user may have gone on to another screen during a save. */
export const { convertDatatoArrayofObjects } = publishOperations({
  convertDatatoArrayofObjects: (
    model: GridModel,
    convert = conversions.get(workspaceMetadata.getCurrentWorkspaceId()),
  ): object[] => convert?.(model) ?? [],
});
