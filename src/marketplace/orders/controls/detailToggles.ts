import { readCalendarDay } from '#core/dates/dateTimes';
import { requestFormat } from '#core/dates/typedDates';
import { LOGGER } from '#core/log/logger';
import { letWindowsTakeBackKey } from '#device/lifeCycle/backKey';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { controlsIn } from '#kit/document/markup/controls';
import { zav } from '../../common/zav';
import './detailToggles.css';
import { searchOrders } from './searchOrders';

declare global {
  interface Zav {
    enableProductDetailsToggle: typeof enableProductDetailsToggle;
  }
}

const frameContent = '[data-item-id="portlet-main-content"]';

function toggleProducts(arrow: JQuery): void {
  const isOpening = arrow.hasClass('closes');
  const details = arrow.parent().parent().find('.pad1set').stop(true);
  arrow.toggleClass('closes', !isOpening).attr('aria-expanded', String(isOpening));
  if (isOpening) details.slideDown('slow');
  else details.slideUp('slow');
  dropSecondTap();
}

const searchBox = (button: JQuery) => button.prev().find('.filsearh');
const searchButtonOf = (control: JQuery) => control.closest('.filsearh').parent().next('.trigimg');

function showSearch(button: JQuery, isOpen: boolean): void {
  searchBox(button).add(button).toggleClass('open', isOpen);
  searchBox(button).css('width', isOpen ? '100%' : '0%');
}

function pressSearch(button: JQuery): void {
  const isOpening = !button.hasClass('open');
  const input = searchBox(button).find('input');
  showSearch(button, isOpening);
  if (isOpening) input.trigger('focus');
  else
    searchOrders(
      String(input.val() ?? ''),
      button.closest('[data-widgetid]').attr('data-widgetid'),
    );
}

/** Leads from what was found to all orders. Returns whether the search was open. */
function leaveSearch(button: JQuery): boolean {
  const [input] = searchBox(button).find<HTMLInputElement>('input');
  if (!input) return false;
  input.value = '';
  const hasSearched = input.defaultValue !== '';
  if (hasSearched) pressSearch(button);
  else showSearch(button, false);
  return true;
}

/** The back key leads out of the list only when no search is open. */
letWindowsTakeBackKey(() => leaveSearch($(controlsIn(document, '.trigimg.open')).first()));

/** The field and its cross go with the search, so the focus moves to the button that opens it again. */
function clearSearch(control: JQuery): void {
  const button = searchButtonOf(control);
  button.trigger('focus');
  leaveSearch(button);
  dropSecondTap();
}

function pressKey({ key, target }: JQuery.KeyUpEvent): void {
  if (key === 'Enter') searchButtonOf($(target)).trigger('click');
  if (key === 'Escape') clearSearch($(target));
}

/** Few lists have such inputs, so the code for them comes only then. */
async function offerDispatchDays(inputs: HTMLInputElement[]): Promise<void> {
  try {
    const { offerDays } = await import('./dayPicker');
    for (const input of inputs) {
      const earliest = () => readCalendarDay(input.dataset.dispatchedOn);
      offerDays(input, { format: requestFormat, earliest });
    }
  } catch (error) {
    LOGGER.error('The calendar could not be loaded.', error);
  }
}

/**
 * Adds the handlers for opening and closing parts of order screens. Taps inside the rows of lists don't bubble, so
 * each control gets a listener of its own, which replaces that of an earlier call.
 */
function enableProductDetailsToggle(this: { elem: HTMLElement }): void {
  const content = $(this.elem).find(frameContent);
  const bind = (controls: string, event: string, react: (control: JQuery) => void) => {
    const found = $(controlsIn(this.elem, `${frameContent} ${controls}`)).off(`${event}.toggles`);
    listen(pageOwner, found, `${event}.toggles`, ({ currentTarget }) => react($(currentTarget)));
  };
  bind('.butpoparrow', 'click', toggleProducts);
  bind('.trigimg', 'click', pressSearch);
  bind('.filsearh__clear', 'click', clearSearch);
  bind('.cusdelv', 'click', (control) => control.parent().parent().toggleClass('delvdate'));
  bind('.vsar', 'click', (control) => control.parents().eq(3).toggleClass('delvdate'));
  bind('.mob_btn', 'click', () => content.find('.mtree').slideToggle());
  const days = content.find<HTMLInputElement>('[data-item-type="datePicker"] input').get();
  if (days.length > 0) offerDispatchDays(days);
  content.find('.filsearh input').off('keyup.toggles').on('keyup.toggles', pressKey);
}

Object.assign(zav, { enableProductDetailsToggle });
