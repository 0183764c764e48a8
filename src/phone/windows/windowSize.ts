import type { WindowConfiguration } from '#workspace/contract/window';

const lengthOf = (size: number | string) => (typeof size === 'number' ? `${size}px` : size);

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
