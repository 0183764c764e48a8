import { onTapAnywhere } from '../gestures/taps';
import { isTextPart } from './controls';

/** A button in a text from outside neither sends nor empties the form around the text. */
onTapAnywhere(
  'button, input:is([type="submit" i], [type="reset" i], [type="image" i])',
  (button, event) => {
    if (isTextPart(button)) event.preventDefault();
  },
);
