import './varnel-widgetcarousel.vqtpl';
import { leaving } from '#core/leaving/leaving';
import { VWEC } from '#core/registries/widgetEvents';
import { optionsOf } from '#forms/values/options/optionList';
import { listen } from '#kit/document/listen';
import { slideTo } from '#kit/responsive/carousel';
import { cycleSlides } from '#kit/responsive/cycleSlides';
import { carouselRoutes, operationsOf, takeEvents } from '#kit/widgets/inForms/passedEvents';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { widgets } from '#workspace/widgets/widgets';
import { registerField } from '../base/registerField';
import { WidgetField } from './widgetField';

/** Returns true while the element is in sight and the user is not filling in a field. */
function isWatched(element: HTMLElement): boolean {
  const { top, bottom } = element.getBoundingClientRect();
  const isTyping = document.activeElement?.matches('input, textarea, select, [contenteditable]');
  return bottom > 0 && top < window.innerHeight && !isTyping;
}

/** Shows several widgets in turn. Only the slide that is shown holds its widget. */
export class WidgetCarousel extends WidgetField {
  /** These are the texts of the options, untranslated: a bundle may well have a title for an id. */
  get widgetIds(): string[] {
    const { addData, rawKeys, rawValues } = this;
    return optionsOf({ addData, rawKeys, rawValues }).map(({ rawValue }) => rawValue.trim());
  }

  override generateFieldSpecificEvents(): void {
    super.generateFieldSpecificEvents();
    const carousel = this.cell.querySelector('.carousel') as HTMLElement;
    // A widget may have a carousel of its own, whose events pass here, too.
    carousel.addEventListener('slide', (event) => {
      const goOn = () => slideTo(carousel, event.detail);
      const isOwn = event.target === carousel;
      if (isOwn && leaving.isHeldBack(goOn, this.shownHolder(), true)) event.preventDefault();
    });
    listen(this.drawing, carousel, 'slid', ({ target }) => {
      if (target !== carousel) return;
      // The form below must not jump while the next widget loads.
      this.control.css('min-height', this.control.height() ?? 0);
      this.showSlide();
    });
    if (this.widgetIds.length > 1) this.cycle(carousel);
    this.showSlide();
  }

  selectedRecords(_first: unknown, _second: unknown, record: unknown): void {
    const widget = widgets.getWidget(this.widgetId ?? '');
    if (widget) this.raiseFormEvent('wuxwidgetselected', widget.getSelectedRows(), record);
  }

  protected holderOf(widgetId: string): HTMLElement | undefined {
    return widgetId === this.widgetId ? this.shownHolder() : undefined;
  }

  protected listenTo(app: WidgetApp): void {
    takeEvents(this, app, carouselRoutes);
    app.on(VWEC.ROW_CLICK, (rowIndex, record) => this.selectedRecords(app, rowIndex, record));
  }

  /**
   * Each slide costs requests with a load mask, and drops what the user has done in the last one. So
   * the carousel moves by itself only until it is tapped, and not on from a request that has failed.
   */
  private cycle(carousel: HTMLElement): void {
    let wasTapped = false;
    listen(this.drawing, carousel, 'pointerup', () => {
      wasTapped = true;
    });
    const mayMove = () =>
      !wasTapped && !!this.app && isWatched(carousel) && !leaving.holdsEntries(carousel);
    cycleSlides(this.drawing, carousel, mayMove);
  }

  private shownHolder(): HTMLElement | undefined {
    return this.control.children('.active').children()[0];
  }

  private showSlide(): void {
    this.widgetId = this.shownHolder()?.dataset.widgetItemId;
    this.requestWidget();
    this.control.children().children().empty();
  }
}

Object.assign(WidgetCarousel.prototype, operationsOf(carouselRoutes));

registerField('vq.lib.WidgetCarousel', WidgetCarousel, ['varnel-widgetcarousel'], {
  additionalMetadataInd: true,
});
