/*
 * Clicks through a three-slide carousel in a real browser and checks the marked dot and slide
 * after each step, along with the indexes that the slid events report.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../actions/addresses';
import { slideTo } from './carousel';

it('controls and dots show one slide at a time, and the hash stays', async () => {
  const controls = ['prev', 'next'].map(
    (way) => `<a href="#slides" data-slide="${way}">${way}</a>`,
  );
  const dots = [0, 1, 2].map((index) => `<li data-slide-to="${index}">dot ${index}</li>`);
  document.body.innerHTML = `
    <div id="slides" class="carousel slide">
      <ol class="carousel-indicators" style="margin-bottom: 60px">${dots.join('')}</ol>
      <div class="carousel-inner">
        <div class="item active">One</div><div class="item">Two</div><div class="item">Three</div>
        ${controls.join('')}
      </div>
    </div>`;
  document.querySelector('.carousel-indicators > li')?.classList.add('active');
  const carousel = document.querySelector('#slides') as HTMLElement;
  const events: number[] = [];
  carousel.addEventListener('slid', ({ detail }) => events.push(detail));
  // The dots stand before the slides in the document, so the dot's text comes first.
  const active = () => [...document.querySelectorAll('.active')].map((one) => one.textContent);

  // From slide 0, prev gives 0 - 1 + 3 = 2, so it wraps to the last slide.
  await userEvent.click(page.getByText('prev'));
  expect(active()).toEqual(['dot 2', 'Three']);
  await userEvent.click(page.getByText('next'));
  expect(active()).toEqual(['dot 0', 'One']);
  await userEvent.click(page.getByText('dot 1'));
  expect(active()).toEqual(['dot 1', 'Two']);
  slideTo(carousel, 1);
  // Slide 1 is already shown and slide 7 does not exist, so both calls return before any event.
  slideTo(carousel, 7);
  expect(active()).toEqual(['dot 1', 'Two']);
  expect(events).toEqual([2, 0, 1]);
  expect(location.hash).toBe('');
});
