import { fbPosted, isPrivateLine, odToken, vkCode } from './network-pages';

it.each([
  ['/#code=', vkCode, undefined],
  ['/?error_description=no#code=5', vkCode, false],
  ['/#access_token=abc', odToken, undefined],
  ['/#access_token=abc&a=1&b=2', odToken, 'abc'],
  ['/#error=access_denied', odToken, false],
  ['/dialog/share/submit?step=1', fbPosted, undefined],
  ['/dialog/share/submit', fbPosted, true],
])('reads the address %s', (address, read, value) => {
  expect(read(address)).toBe(value);
});

it('lets the client token travel over https only, or stay on this machine', () => {
  const servers = [
    'https://cafe.example',
    'http://localhost:80',
    'http://cafe.example',
    'http://localhost.example',
  ];
  expect(servers.map((server) => isPrivateLine(new URL(server)))).toEqual([true, true, false, false]);
});
