import { FramePanel } from '../../toolkit/frame/framePanel';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';

/** Shows the page that the metadata names. */
export class FrameView extends FramePanel implements ViewOperations {
  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: ViewSettings): object {
    const { viewConf, mvh } = settings;
    const src = viewConf.VIEW_MD?.FLD_DATA_SRC_ID;
    return { ...super.derive(settings), src, frameTitle: mvh.getViewTitle() };
  }

  /** Does nothing, since the page fills the widget by itself. */
  updateHeight(_height: number): void {}
}

registerView('IFRAME', FrameView);
