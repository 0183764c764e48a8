// The scripts of the desktop's workspaces share these. Widgets draw text, whatever stands in it.

/** Lets each widget draw an element of its own whenever its layout opens. */
export function drawWidgets(drawings) {
  vq.view ??= {};
  vq.view.appRegisterMap ??= {};
  for (const [widgetId, draw] of Object.entries(drawings)) {
    vq.view.appRegisterMap[widgetId] = () => ({
      mv: { itemId: widgetId, html: draw(widgetId), style: 'padding: 12px 16px' },
    });
  }
}

export function create(tag, content, style = '') {
  const element = document.createElement(tag);
  element.style.cssText = style;
  element.append(...[content].flat());
  return element;
}

export const paragraphs = (...texts) =>
  create(
    'div',
    texts.map((text) => create('p', text, 'margin: 0 0 8px')),
  );

const row = ({ name, value }) =>
  create('div', [create('dt', name), create('dd', value, valueStyle)], rowStyle);

/** The groups of a telephone number keep their order on a page from right to left, too. */
const valueStyle = 'margin: 0; font-weight: bold; unicode-bidi: plaintext';

const rowStyle = 'display: flex; justify-content: space-between; gap: 16px; padding: 6px 0';

export const facts = (rows) => create('dl', rows.map(row), 'margin: 0');

/** Asks the server for something of the desk. */
export const ask = (action, fields = {}) =>
  new Promise((resolve) => {
    const params = {
      INPUT_ACTION: action,
      PAGE_CODE_TYPE: 'DESK',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      PRODUCT_NAME: 'VARNEL',
      ...fields,
    };
    vq.ajax({ params, success: resolve });
  });
