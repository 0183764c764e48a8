import { Class } from '#core/classes/class';
import { Observable } from '#core/events/observable';
import { numutil, stringnumber } from '#core/numbers/stringNumber';
import { stringnumformatter } from '#core/numbers/stringNumberFormatter';
import { publish } from '#core/registries/publish';
import { $ } from '#kit/document/jquery';
import { keepingFormat } from './keepingFormat';
import './showEvents';

declare global {
  interface JQuery {
    textWidth(): number;
  }
}

// Screens that were written for the desktop use these names.
publish('vq.extend', Class);
publish('vq.util.Observable', Observable);
publish('vq.Button', {});
publish('vq.amtutil.numutil', numutil);
publish('vq.amtutil.stringnumber', stringnumber);
publish('vq.amtutil.stringnumformatter', stringnumformatter);

String.format = keepingFormat;

/** Returns the width of an element's content as it stands on the page, in pixels. */
$.fn.textWidth = function () {
  const [element] = this;
  if (!element) return 0;
  const content = document.createRange();
  content.selectNodeContents(element);
  return content.getBoundingClientRect().width;
};
