/*
 * Checks how a contract is cut into months, weeks and log rows, and which status each side reads
 * for a week. Sample orders made for a fixed moment supply the services for the month and row
 * tests, while the status test builds its week by hand.
 */
import { expect, test } from 'vitest';
import { sampleOrders } from '../../orders/records/sampleOrders';
import { monthsFrom, statusFor, type Week } from './cycles';
import { type Service, servicesIn } from './service';

const orders = sampleOrders(new Date('2026-03-10T12:00:00+05:30'), 1);
const services = orders
  .filter(({ offering_type }) => offering_type === 'services')
  .flatMap(servicesIn);
const serviceOf = (key: string) => services.find((service) => service.key === key) as Service;

// Months are counted from the contract's first day, not from the month before. From 2026-01-31,
// month 2 starts on 02-28 because February is short, yet it ends on 03-30, the day before 03-31.
test.each([
  ['2026-01-01', 2, '2026-02-01', '2026-02-28', '2026-02-22'],
  ['2026-01-31', 1, '2026-01-31', '2026-02-27', '2026-02-21'],
  ['2026-01-31', 2, '2026-02-28', '2026-03-30', '2026-03-21'],
  ['2027-11-30', 4, '2028-02-29', '2028-03-29', '2028-03-21'],
  ['2026-03-15', 10, '2026-12-15', '2027-01-14', '2027-01-05'],
])('of a contract from %s, month %i runs from %s to %s', (first, number, start, end, lastWeek) => {
  const months = monthsFrom(serviceOf('1911'), first);
  expect(months).toHaveLength(10);
  const month = months[number - 1];
  expect(month).toMatchObject({ number, start, end });
  expect(month?.weeks.map((week) => week.start)).toHaveLength(4);
  expect(month?.weeks[3]).toMatchObject({ start: lastWeek, end });
});

test('a week has a row for each day and each unit, and no id stands twice', () => {
  const [cleaned, driven] = ['1911', '1921'].map((key) =>
    monthsFrom(serviceOf(key), '2026-01-01').flatMap(({ weeks }) => weeks),
  );
  expect(cleaned?.[0]?.rows).toHaveLength(7);
  // The fourth week runs from January 22nd to the 31st, which makes ten days.
  expect(cleaned?.[3]?.rows).toHaveLength(10);
  // Three cars over seven days give 21 rows, sorted by day first, so Car 3 is followed by the next
  // day's Car 1.
  expect(driven?.[0]?.rows).toHaveLength(21);
  expect(driven?.[0]?.rows.slice(2, 4)).toMatchObject([
    { start_date: '2026-01-01T00:00:00+05:30', slot_id: 'Car 3' },
    { start_date: '2026-01-02T00:00:00+05:30', slot_id: 'Car 1' },
  ]);
  const ids = services
    .flatMap((service) => monthsFrom(service, '2026-01-01'))
    .flatMap(({ weeks }) => weeks.flatMap(({ rows }) => rows))
    .map(({ service_log_id }) => service_log_id);
  expect(new Set(ids).size).toBe(ids.length);
});

// Undefined stands for the stored status itself. On 03-07, the week's last day, the seller still
// reads DRAFT.
test.each([
  ['OPEN', '2026-03-07', 'DRAFT', 'DRAFT'],
  ['OPEN', '2026-03-08', 'OPEN', 'DRAFT'],
  ['WAITING_FOR_CONSIGNEE_REVIEW', '2026-03-08', undefined, undefined],
  ['CONSIGNEE_APPROVED', '2026-03-08', undefined, undefined],
] as const)('a week in the state %s reads on %s as %s and %s', (status, day, seller, consignee) => {
  const week: Week = { id: '1', start: '2026-03-01', end: '2026-03-07', status, rows: [] };
  expect(statusFor('seller', week, day)).toBe(seller ?? status);
  expect(statusFor('consignee', week, day)).toBe(consignee ?? status);
});
