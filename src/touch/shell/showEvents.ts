import { isFunction } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';

const { show } = $.fn;

/** Scripts fill an element before it shows, and measure it afterwards. */
function showWithEvents(this: JQuery, ...given: unknown[]): JQuery {
  const [speed] = given;
  const isAnimated = speed !== undefined && speed !== null && typeof speed !== 'boolean';
  const callback = given.find(isFunction);
  return this.each((_, element) => {
    const one = $(element);
    const finish = () => {
      callback?.call(element);
      one.trigger('afterShow');
    };
    one.trigger('beforeShow');
    if (isAnimated) {
      const settings = given.filter((setting) => !isFunction(setting));
      Reflect.apply(show, one, [...settings, finish]);
    } else {
      show.call(one);
      finish();
    }
  });
}

$.fn.show = showWithEvents;
