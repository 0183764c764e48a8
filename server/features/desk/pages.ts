import type { Route } from '../../core/feature';
import { redirect } from '../../core/transport/answer';
import { data, html, page } from '../../core/transport/page';

/** Prints the element that the address names, as it stands on the page that has opened this one. */
const printedElement: Route = ({ fields }) =>
  page(
    'Print',
    html`<div id="printed"></div>
<script>
const element = opener?.document.getElementById(${data(fields.elementIdForConfirmationMsg ?? '')});
if (element) {
  document.getElementById('printed').append(document.importNode(element, true));
  print();
}
</script>`,
  );

const pages = '/quorvelweb/quorvel/jsps';

export const deskPages: Record<string, Route> = {
  '/fulfilment/VQ_Home.jsp': () => redirect('/VQ_Home.jsp'),
  [`${pages}/ConfirmationMsgPrintWindow.jsp`]: printedElement,
  [`${pages}/PrintConfirm.jsp`]: printedElement,
  [`${pages}/UnderConstruction.jsp`]: () =>
    page('Help', html`<p>There is no help on this window yet.</p>`),
};
