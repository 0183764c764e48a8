import { element } from '#kit/document/element';

/** Makes the heading of a widget. Views give it different ids, which the styles of servers use. */
export const titleBlock = (widgetId: string, title: string, id = 'page-title'): HTMLElement =>
  element(
    'div',
    {
      id,
      role: 'heading',
      'aria-level': 2,
      class: `displayinline container page-title accessible-area accessibility-contrast-normal col19 ${widgetId}-title`,
    },
    element('h1', { role: 'presentation' }, title),
  );
