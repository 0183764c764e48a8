import { vi } from 'vitest';
import { named, within } from '../suites/forms/fields/control';
import { openItems } from './openItems';

export async function openNumbers(...given: Parameters<typeof openItems>) {
  const opened = await openItems(...given);
  const { manager, cell } = opened;
  return {
    ...opened,
    input: (itemId: string) => named(cell(itemId)),
    stored: (itemId: string) => manager.model.getValue(itemId),
    /** Waits for an element of a picker or a slider, whose library loads late. */
    untilFound: (selector: string) => vi.waitFor(() => within(manager.getFormView(), selector)),
  };
}
