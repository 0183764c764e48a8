import { expect, it } from 'vitest';
import { eventually } from '../../views/viewFixture';
import { answerList, openList, parcels } from './pagingFixture';

it('shows', async () => {
  await answerList({ records: parcels(1, 2), total: 5 });
  const view = openList();
  await eventually(() => expect(view.elem.textContent).toContain('N-1'));
  console.log(view.elem.innerHTML);
});
