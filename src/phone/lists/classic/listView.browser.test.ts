import { expect, it } from 'vitest';
import { eventually } from '../../views/viewFixture';
import { answerLists, openList, records } from './listFixture';

it('shows', async () => {
  await answerLists(records);
  const view = openList();
  await eventually(() => expect(view.elem.textContent).toContain('N-1'));
});
