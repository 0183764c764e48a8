import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { Emitter } from '../../../toolkit/base/emitter';
import { MultiViewRenderer } from '../../renderer/renderer';
import type { RendererSettings } from '../../view';
import type { ListViewPanel } from './listViewPanel';

/** Draws the list "L1" from its metadata, 600 pixels wide. The test has to import the view's module. */
export function openList(view: Partial<ViewMetadata>, widget: object = {}) {
  const renderer = new MultiViewRenderer({
    viewConf: { VIEW_MD: { VIEW_ID: 'V1', ...view } },
    mvConf: Object.assign(new Emitter(), { itemId: 'L1' }, widget),
    mvh: { alterReqParams: (fields: object) => fields },
    itemId: 'L1',
  } as unknown as RendererSettings);
  renderer.render(document.body);
  renderer.setSize(600, 300);
  return { renderer, grid: (renderer.view as unknown as ListViewPanel).grid };
}
