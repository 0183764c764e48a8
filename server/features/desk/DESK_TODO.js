// Several workspaces show the list of tasks.
const { counted, create, drawWidgets, facts, tell } = market;

const widgetId = 'DESK_TODO_APP';

const orders = {
  TODO_BY_DATE: (one, other) => other.date - one.date,
  TODO_BY_AMOUNT: (one, other) => other.amount - one.amount,
};

let order = orders.TODO_BY_DATE;

/** The page may contain the same list twice, as in a window. */
const lists = new Set();

/**
 * Sorts the rows in place, so the button that copies the list later writes its lines in the order
 * on the screen.
 */
function show(list) {
  list.rows.sort(order);
  list.element.replaceChildren(facts(list.rows));
}

function drawRows(rows) {
  // A list whose element has left the page is dropped when another one is drawn; otherwise the set
  // would hold on to old rows and elements.
  for (const list of lists) if (!list.element.isConnected) lists.delete(list);
  const list = { rows, element: create('div', '') };
  lists.add(list);
  show(list);
  return list.element;
}

drawWidgets({ [widgetId]: () => counted(widgetId, drawRows) });

/** The id of a tool is also its class. */
const pictures = new CSSStyleSheet();
pictures.replaceSync(`
  .TODO_SORT { --picture: var(--icon-unsorted); }
  .TODO_BY_DATE { --picture: var(--icon-calendar); }
  .TODO_BY_AMOUNT { --picture: var(--icon-descending); }
`);
document.adoptedStyleSheets.push(pictures);

// The keys of the orders double as the ids of the tools. A choice redraws the lists on the page,
// and lists drawn later start with it too, because they share one order.
for (const [toolId, compare] of Object.entries(orders)) {
  VACTH.registerHandler(toolId, () => {
    order = compare;
    for (const list of lists) show(list);
  });
}

VWEH.registerHandler(widgetId, VWEC.BBAR_BUTTON_CLICK, async function () {
  // The button knows only its widget, so the list is found by the element that lies inside it.
  const list = [...lists].find(({ element }) => this.element.contains(element));
  if (!list) return;
  const lines = list.rows.map(({ name, value }) => `${name}: ${value}`);
  try {
    await navigator.clipboard.writeText(lines.join('\n'));
    tell('To do', 'The list is copied.');
  } catch {
    tell('To do', 'This browser does not let the page copy.');
  }
});
