import { DocumentLayer } from '#kit/document/layer';

/** The element into which the layouts of a workspace are built. */
export const createLayoutPlace = (): HTMLElement =>
  new DocumentLayer({
    eleType: 'div',
    id: 'subworkspaceContainer',
    class: 'vq-sws-stack',
    ITEM_ID: 'subworkspaceContainer',
  }).getLayer();
