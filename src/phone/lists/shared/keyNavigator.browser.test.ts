import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $ } from '#kit/document/jquery';
import './keyNavigator';

const activeRow = () => document.querySelector('.on')?.textContent;

function openTable(options = {}) {
  document.body.innerHTML = `<input><table><tbody>
    <tr class="on"><td>1 <input></td></tr><tr hidden><td>2</td></tr><tr><td>3</td></tr>
  </tbody></table>`;
  $('tr').keynavigator({ activeClass: 'on', parentFocusOn: 'mouseover', ...options });
  document.querySelector('tbody')?.focus();
}

it('moves through the rows in sight, and tells the row after each key', async () => {
  const told = vi.fn();
  openTable({ onAfterActive: () => told(activeRow()), onMoveEmptyCell: () => told('end') });
  await userEvent.keyboard('{ArrowDown}{ArrowDown}x{ArrowUp}');
  expect(told.mock.calls.flat()).toEqual(['3', 'end', '3', '1 ']);
});

it('goes round where a list wants it', async () => {
  openTable({ cycle: true });
  await userEvent.keyboard('{ArrowUp}');
  expect(activeRow()).toBe('3');
});

it('leaves the keys to fields and buttons', async () => {
  const [onSpaceAction, press] = [vi.fn(), vi.fn()];
  openTable({ onSpaceAction });
  await userEvent.keyboard(' ');
  expect(onSpaceAction).toHaveBeenCalledTimes(1);
  for (const input of document.querySelectorAll('input')) {
    await userEvent.hover(input);
    input.focus();
    await userEvent.hover(document.querySelector('tr:last-child') as Element);
    await userEvent.keyboard('a b{ArrowDown}');
    expect(input.value).toBe('a b');
  }
  const button = $('<button>Menu</button>').on('click', press).appendTo('tr:last-child td');
  button[0]?.focus();
  await userEvent.keyboard(' ');
  expect(press).toHaveBeenCalledTimes(1);
  expect(activeRow()).toBe('1 ');
  expect(onSpaceAction).toHaveBeenCalledTimes(1);
});

it('new rows do not double the keys', async () => {
  const told = vi.fn();
  openTable();
  for (const _ of [1, 2]) $('tr').keynavigator({ activeClass: 'on', onAfterActive: told });
  await userEvent.keyboard('{ArrowDown}');
  expect(told).toHaveBeenCalledTimes(1);
});

it('a script lets the keys reach elements that are added later, and scrolls only their list', async () => {
  document.body.innerHTML = '<ul style="height: 40px; overflow: auto"><li class="on">1</li></ul>';
  document.body.style.height = '5000px';
  const list = document.querySelector('ul') as HTMLElement;
  const options = { activeClass: 'on', useCache: false, scrollElementClass: 'ul' };
  $(list).children().keynavigator(options);
  $(list).css('marginTop', '3000px').append('<li>2</li><li>3</li><li>4</li>');
  list.focus({ preventScroll: true });
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}');
  expect(activeRow()).toBe('4');
  expect(list.scrollTop).toBeGreaterThan(0);
  expect(scrollY).toBe(0);
  document.body.removeAttribute('style');
});
