import { element } from '#kit/document/element';

/** Makes the heading of a widget. Its id differs from view to view, since styles of servers name it. */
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
