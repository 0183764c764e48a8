interface Person {
  id: string;
  data: Record<'NAME' | 'ROLE' | 'PHONE', string>;
  children: Person[];
}

const person = (id: string, NAME: string, ROLE: string, children: Person[] = []): Person => ({
  id,
  data: { NAME, ROLE, PHONE: `0712 255 01${id.padStart(2, '0')}` },
  children,
});

/** The people who work for the seller. */
export const people = [
  person('1', 'Asha Rao', 'Owner', [
    person('2', 'Vikram Desai', 'Sales', [
      person('4', 'Meera Kulkarni', 'Bids'),
      person('5', 'Sanjay Patil (Agra)', 'Contracts'),
    ]),
    person('3', 'Farah Sheikh', 'Deliveries', [person('6', "Joseph D'Souza", 'Store')]),
  ]),
];

export const peopleColumns = ['NAME', 'ROLE', 'PHONE'].map((FLD_COLUMN_ID, index) => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_CHANNEL_ID: 'A',
  // A box of the chart only has room for the name and the role.
  FLD_VISIBLE_IND: index < 2 ? 'Y' : 'N',
  // The search of the chart uses the same two columns.
  FLD_FILTER_ENABLE_IND: index < 2 ? 'Y' : 'N',
}));
