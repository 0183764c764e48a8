import { expect, test } from 'vitest';
import { getLocation, portOf } from './serverAddress';

const plain = { protocol: 'https:', host: 'h', hostname: 'h', port: Number.NaN };
const none = { pathname: '', search: '', hash: '' };

test.each([
  [
    'http://10.0.0.1:8080/fulfilment/?x=/a#b?c',
    8080,
    {
      protocol: 'http:',
      host: '10.0.0.1:8080',
      hostname: '10.0.0.1',
      port: 8080,
      pathname: '/fulfilment/',
      search: '?x=/a',
      hash: '#b?c',
    },
  ],
  ['https://h', 443, { ...plain, ...none }],
  ['http://h#b', 80, { ...plain, ...none, protocol: 'http:', hash: '#b' }],
])('the parts of %s', (address, port, parts) => {
  const found = getLocation(address);
  expect(found).toEqual({ href: address, ...parts });
  expect(found && portOf(found)).toBe(port);
});

test.each(['', 'localhost:8080', 'ftp://h/', 'javascript:alert(1)', 'x http://h/', 'http:///a'])(
  '"%s" is no address of a server',
  (text) => {
    expect(getLocation(text)).toBeUndefined();
  },
);
