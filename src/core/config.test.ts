import { resolveAddresses } from './config';

const own = { apiUrl: 'http://localhost:4000/graphql', restApiUrl: 'http://localhost:4000/' };
const production = ['https://api.kelvra-school.example/graphql', 'https://api.kelvra-school.example'];

test.each<[string, Parameters<typeof resolveAddresses>, string[]]>([
  ['on an emulator', [{}], ['http://10.0.2.2:5000/graphql', 'http://10.0.2.2:5000']],
  ['on a phone beside', [{ host: '192.168.1.7:8081' }], ['http://192.168.1.7:5000/graphql', 'http://192.168.1.7:5000']],
  ['in a browser', [{ host: 'localhost:8081' }, true], ['http://localhost:5000/graphql', 'http://localhost:5000']],
  ['with both addresses', [own], ['http://10.0.2.2:4000/graphql', 'http://10.0.2.2:4000']],
  ['with one of two', [{ apiUrl: own.apiUrl }], ['http://10.0.2.2:5000/graphql', 'http://10.0.2.2:5000']],
  ['in production', [{ env: 'production', host: '192.168.1.7:8081' }], production],
  ['in staging', [{ env: 'staging' }], production],
  ['in production elsewhere', [{ ...own, env: 'production' }], [own.apiUrl, 'http://localhost:4000']],
  ['under another name', [{ env: 'test' }], ['http://localhost:5000/graphql', 'http://localhost:5000']],
  [
    'beside the bundle on a phone',
    [{ apiUrl: '/graphql', restApiUrl: '/', host: '192.168.1.7:8081' }],
    ['http://192.168.1.7:8081/graphql', 'http://192.168.1.7:8081'],
  ],
  ['beside the page', [{ apiUrl: '/graphql', restApiUrl: '/', host: 'localhost:8081' }, true], ['/graphql', '']],
])('the server %s', (_, build, addresses) => {
  const { GRAPHQL_URL, API_URL } = resolveAddresses(...build);
  expect([GRAPHQL_URL, API_URL]).toEqual(addresses);
});
