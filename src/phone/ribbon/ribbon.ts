/*
 * Builds a tabbed command bar from metadata, puts it on the page and reacts to taps on it.
 * Rendering creates a head and a strip per tab from the same array, and binds the listeners last,
 * because their elements are looked up in the document. Which tab and which buttons are active is
 * kept in the classes active and activeBtn, not in fields.
 */
import { Component } from '#core/components/component';
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { controlAt } from '#kit/document/markup/controls';
import { attachAttribute, createGroup, createLayer, type RibbonGroup } from './ribbonParts';
import './ribbon.css';

interface RibbonTab extends Pick<RibbonGroup, 'dpnk' | 'id' | 'attr' | 'groups'> {
  isActive?: boolean;
}

interface RibbonConfiguration {
  ribbonData: {
    tabs: RibbonTab[];
    /** An element or a selector. */
    renderAt: Element | string;
  };
}

declare global {
  interface VqComponents {
    ribbon: Registration<{ COMP_TYPE: 'RIBBON' }, ConstructorParameters<typeof Ribbon>[0], Ribbon>;
  }
  interface VqLib {
    ribbon: typeof Ribbon;
  }
}

type Tap = JQuery.TriggeredEvent<HTMLElement, unknown, HTMLElement, HTMLElement>;

/** Shows groups of commands on tabs. */
export class Ribbon extends Component {
  declare config: RibbonConfiguration;

  override construct(config?: object): void {
    this.config = config as RibbonConfiguration;
  }

  render(): void {
    const { tabs, renderAt } = this.config.ribbonData;
    const strips = $('<div class="ribbon-ui">').append(tabs.map(createStrip));
    const heads = $('<ul class="tab-head">').append(tabs.map(createHead));
    $(renderAt as Element).append('<div class="rightinbtn"></div>', heads, strips);
    this.activateTabSwitch();
    this.activateBtnGroup();
    this.activateBtnMultiGroup();
  }

  /**
   * The listeners are bound to the elements themselves, so a button group inserted from this
   * string reacts only after activateBtnGroup or activateBtnMultiGroup has run again.
   */
  createGroup(group: RibbonGroup): string {
    return createGroup(group).outerHTML;
  }

  /** Switches the tabs of all ribbons on the page. */
  activateTabSwitch(): void {
    bindTap('.tab-head', ({ target }) => {
      const tab = $(controlAt(target, 'li') ?? []);
      if (tab.length === 0 || tab.hasClass('active')) return;
      tab.addClass('active').siblings().removeClass('active');
      // The third head has data-index 2, so eq(2) picks the third strip; heads and strips must
      // therefore keep the same order.
      $('.ribbon-ui .tab-data')
        .removeClass('active')
        .eq(Number(tab.attr('data-index')))
        .addClass('active');
    });
  }

  activateBtnGroup(): void {
    bindTap('#ribbon .button-group', (tap) => {
      // A tap on the active button just switches it off, so a group can end up with no active
      // button.
      if (toggleButton(tap.target)) $(tap.target).siblings().removeClass('activeBtn');
      // Runs after the classes have changed, and also when the tap hit the title or a gap in the
      // group.
      VGH.executeHandler('toggle-button-click', tap);
    });
  }

  activateBtnMultiGroup(): void {
    bindTap('#ribbon .button-group-multi', (tap) => {
      toggleButton(tap.target);
      VGH.executeHandler('toggle-button-click', tap);
    });
  }
}

/** Each ribbon also binds the elements of earlier ones, so the old listeners are removed first. */
const bindTap = (selector: string, react: (tap: Tap) => void): JQuery =>
  $(selector)
    .off('click.ribbon')
    .on(
      'click.ribbon',
      everyTap((tap) => react(tap as Tap)),
    );

/** Returns whether the button is active now. Only spans are buttons. */
function toggleButton(target: HTMLElement): boolean {
  const isActive = target.matches('span:not(.activeBtn)');
  // With false as the second argument, toggle only removes: an active span loses the class, and an
  // element that isn't a span never gains it.
  target.classList.toggle('activeBtn', isActive);
  return isActive;
}

function createStrip({ id, isActive, groups = [] }: RibbonTab): HTMLElement {
  const strip = createLayer('div', { id }, `tab-data prmtab ${isActive ? 'active' : 'prmtabtw'}`);
  // Passing createGroup straight to map would hand it the index as its cssClass.
  strip.append(...groups.map((group) => createGroup(group)));
  return strip;
}

function createHead({ id, isActive, dpnk = '', attr }: RibbonTab, index: number): HTMLElement {
  const head = createLayer('li', { id }, isActive ? 'active' : '');
  head.dataset.index = String(index);
  head.innerHTML = cleanMarkup(dpnk);
  return attachAttribute(head, attr);
}

VLCR.registerCmp({ COMP_TYPE: 'RIBBON' }, Ribbon);
vq.lib.ribbon = Ribbon;
