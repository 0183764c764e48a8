import './DESK_APPS.js';
import { drawWidgets, paragraphs } from './DESK_SCREENS.js';

drawWidgets({
  DESK_OPENED_APP: () => paragraphs('"Deliveries" opens here. Other apps lead to their own place.'),
});
