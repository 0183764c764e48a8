import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewType } from '#workspace/widgets/viewTypes';

export interface FrameSettings {
  viewType?: ViewType;
  viewId?: string;
  /** Names the page that the view shows. */
  address?: string;
}

export const frameSettings = (view: ViewMetadata): FrameSettings => ({
  viewType: view.FLD_VIEW_TYPE,
  viewId: view.VIEW_ID,
  address: view.FLD_DATA_SRC_ID,
});

/** Templates of the server may replace ours, so the names here are those of the metadata. */
export const frameContext = ({ viewType, viewId }: FrameSettings, address: string) => ({
  VIEW_TYPE: viewType,
  VIEW_ID: viewId,
  FLD_DATA_SRC_ID: address,
});
