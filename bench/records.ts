const numbers = Array.from({ length: 945 }, (_, place) => place + 1);

export const pageSize = 45;

export const columns = ['NO', 'CITY', 'BUYER', 'SELLER', 'STATE', 'AMT', 'WEIGHT', 'NOTE'];

export const records = numbers.map((number) => ({
  NO: `N-${String(number).padStart(3, '0')}`,
  CITY: number % 2 === 1 ? 'Pune' : 'Agra',
  BUYER: `Buyer ${number % 17}`,
  SELLER: `Seller ${number % 23}`,
  STATE: ['open', 'sent', 'paid'][number % 3],
  AMT: String(number * 10),
  WEIGHT: String((number * 7) % 100),
  NOTE: `Parcel ${number} of 945`,
}));

export const pageAt = (start: number) => records.slice(start, start + pageSize);
