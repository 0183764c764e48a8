import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { registerListView } from '../../lists/listViews';
import { startDrawing, UtilityView } from '../utilityView';
import { FrameWidget } from './frameWidget';

/** Shows a web page in the widget. */
export class FrameView extends UtilityView<FrameWidget> {
  /** Lets business code show several pages in turn. */
  callMulti(addresses: string[], interval?: number | null): void {
    this.drawing?.callMulti(addresses, interval);
  }
}

const FrameDrawing = startDrawing(FrameWidget);

registerListView(['IFRAME'], FrameDrawing);
VLCR.registerCmp({ COMP_TYPE: 'IFRAME' }, FrameView);
publish('vq.lib.iFrame', FrameView);
publish('vq.lib.view.iFrame', FrameDrawing);
