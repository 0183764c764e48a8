/*
 * Serves the help pages and the window that prints a part of another page. The printing page gets
 * the id of an element, copies that element from its opener together with the direction and all
 * style rules, and then prints itself. It therefore works only while the opener is there and has
 * that element; otherwise it stays blank. The help pages are fixed texts, found by their address.
 */
import type { Route } from '../../core/feature';
import { redirect } from '../../core/transport/answer';
import { data, html, page } from '../../core/transport/page';

/** Prints the element that the address names, exactly as it looks on the page that has opened this one. */
const printedElement: Route = ({ fields }) =>
  page(
    'Print',
    html`<div id="printed"></div>
<script>
const element = opener?.document.getElementById(${data(fields.elementIdForConfirmationMsg ?? '')});
if (element) {
  const { dir, styleSheets, adoptedStyleSheets } = opener.document;
  const rules = [...styleSheets, ...adoptedStyleSheets].flatMap(({ cssRules }) => [...cssRules]);
  document.dir = dir;
  document.querySelector('style').textContent = rules.map(({ cssText }) => cssText).join(' ');
  document.getElementById('printed').append(document.importNode(element, true));
  print();
}
</script>`,
  );

const pages = '/quorvelweb/quorvel/jsps';
const helpFolder = '/fulfilment/help_files/en_US';
/**
 * Builds the address of a widget's help: "DESK_TODO_APP" gives
 * "/fulfilment/help_files/en_US/DESK_TODO_APP_Help.htm".
 */
const helpOn = (widgetId: string) => `${helpFolder}/${widgetId}_Help.htm`;

export const deskPages: Record<string, Route> = {
  '/fulfilment/VQ_Home.jsp': () => redirect('/VQ_Home.jsp'),
  [`${pages}/ConfirmationMsgPrintWindow.jsp`]: printedElement,
  [`${pages}/PrintConfirm.jsp`]: printedElement,
  [helpOn('DESK_TODO_APP')]: () =>
    page(
      'To do',
      html`<p>This list has the orders that wait for you, the newest first.</p>
<p>Sort them by their amount to begin with what is worth most. "Copy list" puts all lines into the
clipboard, for a message or a note.</p>`,
    ),
  // The entry "Help" of the desk's menu asks for this file by name, so the two have to change
  // together.
  [`${helpFolder}/desk.html`]: () =>
    page(
      'My desk',
      html`<p>"Today" has what waits for you, and "This week" what comes next. Drag a widget by its title
to another place, or close what you don't need.</p>
<p>"Look" changes the frame around the workspaces. The field at the end of the menu finds any widget
or form by its name.</p>`,
    ),
  [helpOn('SALES_BY_CITY_APP')]: () =>
    page(
      'Sales by city',
      html`<p>This chart has the value of your orders by the city of the buyer. Orders that came to
nothing don't count.</p>
<p>Filter it to look at some cities only. It also shows as a table, and goes to Excel or PDF.</p>`,
    ),
  // The star stands for the id of a view, so "Preferences_SALES_BY_CITY_VIEW_Help.htm" is answered
  // here and a new list needs no page of its own.
  [helpOn('Preferences_*')]: () =>
    page(
      'Preferences of a list',
      html`<p>Choose which columns the list shows, and in which order. It can also group and sort its
rows, and leave out those that you don't need.</p>
<p>"Save New" keeps this as a view of your own. The standard view stays as it is, and you can always
go back to it.</p>`,
    ),
  // This name ends in "_help" with a small letter, which the function above can't build, so the
  // address is written out.
  [`${helpFolder}/Preferences_General_help.htm`]: () =>
    page(
      'Saved views',
      html`<p>A saved view keeps a list as it stands on the screen, with its columns, filters and order.
You find it again in the menu of the saved views.</p>`,
    ),
  [`${pages}/UnderConstruction.jsp`]: () =>
    page('Help', html`<p>There is no help on this window yet.</p>`),
};
