// The scripts of the desktop's workspaces share these. Widgets draw text, whatever stands in it.

/** Each widget draws an element of its own when it opens, and when the user refreshes it. */
function drawWidgets(drawings) {
  for (const [widgetId, draw] of Object.entries(drawings)) {
    VGH.registerHandler(widgetId, ({ OWNER, CONTAINER_ID }) => {
      const reloadData = () =>
        document
          .getElementById(CONTAINER_ID)
          ?.replaceChildren(create('div', draw(widgetId), 'padding: 12px 16px'));
      OWNER.componentHandlers = { reloadData };
      reloadData();
    });
  }
}

function create(tag, content, style = '') {
  const element = document.createElement(tag);
  element.style.cssText = style;
  element.append(...[content].flat());
  return element;
}

const paragraphs = (...texts) =>
  create(
    'div',
    texts.map((text) => create('p', text, 'margin: 0 0 8px')),
  );

const row = ({ name, value }) =>
  create('div', [create('dt', name), create('dd', value, valueStyle)], rowStyle);

/** On a page from right to left, the groups of a telephone number still keep their order. */
const valueStyle = 'margin: 0; font-weight: bold; unicode-bidi: plaintext';

const rowStyle = 'display: flex; justify-content: space-between; gap: 16px; padding: 6px 0';

const facts = (rows) => create('dl', rows.map(row), 'margin: 0');

const failed = () => paragraphs('No figures have come.');

const formatAmount = (amount) => vq.amountFormatter.getInstance().basicFormatter(amount, 2);

const shownRow = ({ name, value, ...row }) => ({
  ...row,
  name: vq.htmlDecode(name),
  value: vq.isEmpty(row.amount) ? vq.htmlDecode(value) : `₹ ${formatAmount(row.amount)}`,
});

/** Shows figures as soon as the server has computed them. The function arranges the rows. */
function counted(widgetId, drawRows = facts) {
  const host = create('div', '', 'min-height: 56px');
  const tellFailure = () => host.replaceChildren(failed());
  ask('DESK_FIGURES', { WIDGET_ID: widgetId }, { error: tellFailure }).then(({ ROWS }) =>
    ROWS?.length ? host.replaceChildren(drawRows(ROWS.map(shownRow))) : tellFailure(),
  );
  return host;
}

/** Sends a request of the desktop's screens. After a failure, the promise stays open. */
const ask = (action, fields = {}, config = {}) =>
  new Promise((resolve) => {
    const params = {
      INPUT_ACTION: action,
      PAGE_CODE_TYPE: 'DESK',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      PRODUCT_NAME: 'VARNEL',
      ...fields,
    };
    vq.ajax({ params, success: resolve, ...config });
  });

vq.ns('market');
vq.apply(market, { ask, counted, create, drawWidgets, facts, formatAmount, paragraphs });
