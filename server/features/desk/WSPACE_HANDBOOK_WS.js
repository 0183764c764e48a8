/**
 * Draws the chapters of the handbook, each a fixed text that needs no request. A key has to equal
 * the id of a chapter's widget, such as "HB_SELLING_APP", or that chapter gets no text.
 */
const { drawWidgets, paragraphs } = market;

drawWidgets({
  HB_SELLING_APP: () =>
    paragraphs('List what you sell, accept the orders that come in, and deliver them in time.'),
  HB_LISTING_APP: () =>
    paragraphs('A product needs a picture, its price and the quantity that you can deliver.'),
  HB_ACCEPTING_APP: () =>
    paragraphs('An order waits for your answer for some days. Without one it expires.'),
  HB_GUARANTEES_APP: () =>
    paragraphs('For large contracts the buyer asks for a bank guarantee. Your bank issues it.'),
  HB_PAYMENT_APP: () =>
    paragraphs('Send the invoice after the delivery. The buyer pays once the goods are received.'),
});
