/**
 * Fills the empty widget with a hint until an app opens there.
 */
const { drawWidgets, paragraphs } = market;

drawWidgets({
  DESK_OPENED_APP: () => paragraphs('"Deliveries" opens here. Other apps lead to their own place.'),
});
