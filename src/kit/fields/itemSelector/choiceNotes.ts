/*
 * Builds three notes in one box: a status text for a search without results, a text for an empty
 * choice, and a count. The owner reports changes through two independent methods: showCount
 * switches between the last two notes, and showFound fills or empties the first.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../../document/element';
import type { PageIds } from '../../document/elements/pageIds';
import { fixedId } from '../textButton/textButton';
import './choiceNotes.css';

/** Tells below an item selector how much is chosen, and when nothing fits the typed text. */
export class ChoiceNotes {
  readonly element: HTMLElement;
  private readonly noResults: HTMLElement;
  private readonly noChoice: HTMLElement;
  private readonly choice: HTMLElement;
  private readonly count: HTMLElement;

  constructor(ids: PageIds) {
    // This element stays in place and only its text changes, because screen readers announce
    // changes inside an existing status region.
    this.noResults = element('span', { ...fixedId(ids, 'empty-message'), role: 'status' });
    const noChoiceText = frameworkText('LBL_NONE_CHOSEN', 'Nothing chosen yet');
    this.noChoice = element('span', { class: 'selectedItemsemptyMgs' }, noChoiceText);
    this.count = element('b', fixedId(ids, 'selectedItemsCount'));
    this.choice = element('span', {}, frameworkText('LBL_CHOSEN_COUNT', 'Chosen'), ' ', this.count);
    const notes = [this.noResults, this.noChoice, this.choice];
    this.element = element('div', { class: 'vq-choice-notes' }, ...notes);
  }

  showCount(count: number): void {
    this.count.textContent = String(count);
    // With 0 the count is hidden and the empty note shows; with 3 it is the other way round. Both
    // start out visible, so the owner has to call this once after building.
    this.choice.hidden = count === 0;
    this.noChoice.hidden = count > 0;
  }

  showFound(hasFound: boolean): void {
    const text = frameworkText('LBL_NO_RESULTS', 'No results found');
    this.noResults.textContent = hasFound ? '' : text;
  }
}
