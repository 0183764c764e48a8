import { line, measurePage } from '../measurePage.mjs';

// A key press takes less than a screen's 17 ms between frames, so that wait would hide all growth.
const unlimitedFrames = ['--disable-frame-rate-limit', '--disable-gpu-vsync'];
const browserArguments = [...unlimitedFrames, '--js-flags=--expose-gc'];

const verdict = (isMet) => (isMet ? 'met' : 'missed');

// No page mixes bindings, so each runs against the peer in a page of its own.
for (const binding of ['phone', 'desktop', 'touch']) {
  const isPhone = binding !== 'desktop';
  const { own, peer } = await measurePage(`bench/forms/${binding}.html`, {
    tries: 5,
    browserArguments,
    isPhone,
  });
  console.log(`The forms of the ${binding} binding\n`);

  line('Step, 300 fields', 'Ours, ms', 'RJSF, ms', 'Ratio', 'Bar');
  line('---', '---:', '---:', '---:', '---');
  for (const [step, bar] of Object.entries({ 'first picture': 0.6, 'key press': 0.5 })) {
    const [ours, theirs] = [own[300][step], peer[step]];
    const ratio = ours / theirs;
    line(
      step,
      ours.toFixed(1),
      theirs.toFixed(1),
      ratio.toFixed(2),
      `${bar}: ${verdict(ratio <= bar)}`,
    );
  }

  console.log();
  line('Step, ours alone', ...Object.keys(own).map((count) => `${count} fields, ms`), 'Bar at 900');
  line('---', ...Object.keys(own).map(() => '---:'), '---');
  for (const step of ['key press', 'leaving the field']) {
    const times = Object.values(own).map((one) => one[step]);
    const bar = Math.max(times[0] * 1.25, times[0] + 2);
    const cells = times.map((time) => time.toFixed(1));
    line(step, ...cells, `${bar.toFixed(1)}: ${verdict(times.at(-1) <= bar)}`);
  }
  console.log();
}
