import type { WindowConfiguration } from '#workspace/contract/window';

/** A length without a unit, also as a text, is in pixels. */
const lengthOf = (size: number | string) => (Number.isNaN(Number(size)) ? size : `${size}px`);

/**
 * Returns the part whose body gets the height. The styles select it, because a widget draws its
 * body later.
 */
const sizedPart = ({ widgetId, formId }: WindowConfiguration): string => {
  if (widgetId) return 'widget';
  return formId ? 'form' : 'content';
};

export function applySize(element: JQuery, config: WindowConfiguration): void {
  const { width, height } = config;
  if (width) element.find('.modal-dialog').css({ width: lengthOf(width), overflowX: 'auto' });
  if (!height || height === 'auto') return;
  element
    .find('[data-content-id]')
    .attr('data-sized-part', sizedPart(config))
    .css('--body-height', lengthOf(height));
}
