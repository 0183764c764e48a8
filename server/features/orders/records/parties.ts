import type { Buyer, Place } from './order';

const buyer = (
  name: string,
  departmentName: string,
  address: string,
  city: string,
  phone_number: string,
): Buyer => ({ name, departmentName, address, city, phone_number });

/** The seller of all sample orders. */
export const SELLER = { orgId: 'ORG-1', name: 'Sample Traders' };

export const MEHTA = buyer('R. Mehta', 'Public Works', '2 Station Road', 'Nagpur', '07120000001');

export const BUYERS = [
  MEHTA,
  buyer('S. Iyer', 'School Education', '14 Temple Street', 'Pune', '02000000002'),
  buyer('P. Das', 'Health and Family Welfare', '5 River Lane', 'Cuttack', '06710000003'),
  buyer('K. Singh', 'Agriculture', '31 Canal Road', 'Ludhiana', '01610000004'),
  buyer('A. Fernandes', 'Fisheries', '8 Harbour Road', 'Panaji', '08320000005'),
  buyer('M. Joshi', 'Forests', '22 Hill View', 'Dehradun', '01350000006'),
  buyer('N. Rahman', 'Water Supply', '9 Lake Road', 'Guwahati', '03610000007'),
];

function place(
  id: number,
  name: string,
  address: string,
  city: string,
  state: string,
  zip: string,
): Place {
  const mobile = String(9000000008 + id);
  return {
    post_id: `C${id}`,
    qev_user_id: `U${id}`,
    shipping_address: { name, address, city, state, zip, country: 'India', mobile },
  };
}

export const STORE_ONE = place(1, 'Store One', '3 Mill Road', 'Nagpur', 'Maharashtra', '440001');

export const PLACES = [
  STORE_ONE,
  place(2, 'District Office', '17 Fort Road', 'Nashik', 'Maharashtra', '422001'),
  place(3, 'Girls High School', '4 Garden Street', 'Madurai', 'Tamil Nadu', '625001'),
  place(4, 'Town Hospital', '11 Ring Road', 'Cuttack', 'Odisha', '753001'),
  place(5, 'Seed Farm', '60 Canal Road', 'Ludhiana', 'Punjab', '141001'),
  place(6, 'Harbour Office', '1 Jetty Lane', 'Panaji', 'Goa', '403001'),
  place(7, 'Forest Rest House', '2 Pine Walk', 'Dehradun', 'Uttarakhand', '248001'),
  place(8, 'Pump House', '7 Lake Road', 'Guwahati', 'Assam', '781001'),
];
