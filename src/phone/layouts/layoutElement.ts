import { DocumentLayer } from '#kit/document/elements/layer';

/** Creates the element into which the layouts of a workspace are built. */
export const createLayoutElement = (): HTMLElement =>
  new DocumentLayer({
    eleType: 'div',
    id: 'subworkspaceContainer',
    class: 'vq-sws-stack',
    ITEM_ID: 'subworkspaceContainer',
  }).getLayer();
