/*
 * Checks that whenNoForm holds back a step while a form for the same incident is open or still
 * opening. The mocked openForm lets the test decide when each opening ends and whether it yields a
 * form.
 */
import { expect, it, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { vq } from '#core/root';
import type { FormManager } from '#forms/manager/formManager';
import { openForm } from '../../common/forms/openForm';
import { openIncidentForm, whenNoForm } from './incidentForms';

vi.mock('../../common/forms/openForm', () => ({ openForm: vi.fn() }));

/** Begins to open a form for an incident. The returned function ends that, with a form or without one. */
function begin(incidentId: string) {
  let finish = (_form?: FormManager) => {};
  const opening = new Promise<FormManager | undefined>((resolve) => {
    // The executor runs at once, so finish is the real resolver before begin returns.
    finish = resolve;
  });
  vi.mocked(openForm).mockReturnValueOnce(opening);
  const opened = openIncidentForm('RESPOND_FORM', { INCIDENT_ID: incidentId });
  // A bare Lifetime is enough as a form, since the code under test only calls its own method.
  return (form?: Lifetime) => {
    finish(form as unknown as FormManager | undefined);
    return opened;
  };
}

it('a step to the next incident waits for all forms of the present one, and for no other form', async () => {
  vq.zav = {} as VqZav;
  vi.useFakeTimers();
  // Two openings for 502 and one for 503, all counted before any form exists.
  const [show, fail, showOther] = [begin('502'), begin('502'), begin('503')];
  const [form, other] = [new Lifetime(), new Lifetime()];
  const step = vi.fn();
  whenNoForm('502', step);
  await show(form);
  await fail();
  await showOther(other);
  vi.runAllTimers();
  // The failed opening no longer counts, but the form shown for 502 still does.
  expect(step).not.toHaveBeenCalled();
  form.end();
  // The step runs from a timeout after the form has ended, not within end itself.
  vi.runAllTimers();
  expect(step).toHaveBeenCalledOnce();
  whenNoForm('503', step);
  vi.runAllTimers();
  // The form for 503 is still open, so the count stays at one.
  expect(step).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
