/**
 * Draws the two notice widgets from fixed texts. Each argument becomes a paragraph, so a further
 * notice is one more string.
 */
const { drawWidgets, paragraphs } = market;

drawWidgets({
  MARKET_NOTICES_APP: () =>
    paragraphs(
      'From next month on, invoices need the number of the delivery note.',
      'The marketplace is closed for maintenance on Sunday from 2 to 4.',
    ),
  OWN_NOTICES_APP: () =>
    paragraphs(
      'The Nagpur depot takes deliveries in the morning only.',
      'Asha is away this week. Please look after her orders.',
    ),
});
