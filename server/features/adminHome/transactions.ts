/** Makes the records. Each row has a name and its figures, in the order of the fields. */
const records = (fields: string[], rows: (string | number)[][]) =>
  rows.map((row) => Object.fromEntries(fields.map((field, index) => [field, row[index]])));

const byState = (counts: number[]) =>
  [
    'Maharashtra',
    'Delhi',
    'Gujarat',
    'Karnataka',
    'Tamil Nadu',
    'Rajasthan',
    'Kerala',
    'Assam',
  ].map((state_name, index) => ({ state_name, order_count: counts[index] }));

/** The orders of the whole market, under their names in the app details. Values are in crores. */
export const transactions = {
  categoryCount: records(
    ['category_name', 'order_count'],
    [
      ['Stationery', 940],
      ['Computers', 810],
      ['Furniture', 620],
      ['Lighting', 480],
      ['Printers', 390],
      ['Medical', 270],
    ],
  ),
  categoryValue: records(
    ['category_name', 'order_value'],
    [
      ['Security', 18.4],
      ['Cleaning', 12.6],
      ['Transport', 9.2],
      ['Catering', 4.7],
      ['Training', 2.9],
    ],
  ),
  productCount: byState([820, 690, 540, 470, 390, 280, 210, 110]),
  serviceCount: byState([190, 230, 120, 140, 95, 60, 55, 20]),
  monthlyOrderViewData: records(
    ['organisation_type', 'order_value', 'order_count'],
    [
      ['Central', 48.5, 1620],
      ['State', 36.2, 1480],
      ['Public firms', 21.9, 760],
      ['Local bodies', 8.3, 560],
    ],
  ),
};

export const categoryListing = records(
  ['CATEGORY_ID', 'CATEGORY_NAME', 'OFFER_COUNT'],
  [
    ['stationery', 'Stationery', 412],
    ['computers', 'Computers', 268],
    ['furniture', 'Furniture', 190],
    ['lighting', 'Lighting', 154],
    ['printers', 'Printers', 97],
    ['medical', 'Medical', 73],
    ['', '--NA--', 12],
  ],
);
