import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { utility } from '../page/utility';

declare global {
  interface VqRoot {
    /** The element whose menu is open. */
    contextAppPanel?: HTMLElement | JQuery;
    /** The details of table rows around that element. */
    contextTree?: JQuery;
  }
  interface TouchUtility {
    performUtilityOperations(): void;
  }
}

utility.performUtilityOperations = () => {
  vq.contextTree = $(vq.contextAppPanel as JQuery).parents('.row-details');
};
