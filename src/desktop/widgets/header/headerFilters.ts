import { missingStep } from '#kit/windows/missingStep';
import type { HeaderFilters, MultiViewHeader } from './headerTypes';

/** Filters the view on show, and keeps its saved views, its currency and its range of dates. */
export class FiltersPart implements HeaderFilters {
  constructor(protected readonly header: MultiViewHeader) {}

  clearFilters(): void {}

  filter(): void {
    missingStep('filter', true);
  }

  savePreference(): void {
    missingStep('savePreference', true);
  }

  updatePreference(): void {
    missingStep('updatePreference', true);
  }

  removePreference(): void {
    missingStep('removePreference', true);
  }

  switchPreference(viewId: string): void {
    this.header.setViewToViewSelector(viewId);
  }

  onCurrChange(): void {}

  getCurrencyInd(): boolean {
    return false;
  }

  showCurrencyInd(): void {}

  setCurrency(): void {}

  showHighlightInd(): void {}

  applyDateFilter(): void {}

  clearDateFilter(): void {}
}
