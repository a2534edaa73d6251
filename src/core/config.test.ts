/*
 * Checks which two server addresses come out of a build's settings, the host it was loaded from
 * and whether it runs in a browser. The cases need no environment variables, since
 * `resolveAddresses` takes all of this as arguments.
 */
import { resolveAddresses } from './config';

/**
 * Port 4000 tells these from the default 5000, and the final slash of the second must be gone in
 * the result.
 */
const own = { apiUrl: 'http://localhost:4000/graphql', restApiUrl: 'http://localhost:4000/' };
const production = ['https://api.kelvra-school.example/graphql', 'https://api.kelvra-school.example'];

test.each<[string, Parameters<typeof resolveAddresses>, string[]]>([
  ['for an emulator', [{}], ['http://10.0.2.2:5000/graphql', 'http://10.0.2.2:5000']],
  [
    'for a phone in the same network',
    [{ host: '192.168.1.7:8081' }],
    ['http://192.168.1.7:5000/graphql', 'http://192.168.1.7:5000'],
  ],
  ['for a browser', [{ host: 'localhost:8081' }, true], ['http://localhost:5000/graphql', 'http://localhost:5000']],
  ['of a build that names both addresses', [own], ['http://10.0.2.2:4000/graphql', 'http://10.0.2.2:4000']],
  [
    'of a build that names only one of them',
    [{ apiUrl: own.apiUrl }],
    ['http://10.0.2.2:5000/graphql', 'http://10.0.2.2:5000'],
  ],
  ['in production', [{ env: 'production', host: '192.168.1.7:8081' }], production],
  ['in staging', [{ env: 'staging' }], production],
  [
    'in production, of a build that names both addresses',
    [{ ...own, env: 'production' }],
    [own.apiUrl, 'http://localhost:4000'],
  ],
  [
    'in an environment that the app does not know',
    [{ env: 'test' }],
    ['http://localhost:5000/graphql', 'http://localhost:5000'],
  ],
  [
    'that also gives a phone its development build',
    [{ apiUrl: '/graphql', restApiUrl: '/', host: '192.168.1.7:8081' }],
    ['http://192.168.1.7:8081/graphql', 'http://192.168.1.7:8081'],
  ],
  [
    'that also gives a browser the page',
    [{ apiUrl: '/graphql', restApiUrl: '/', host: 'localhost:8081' }, true],
    ['/graphql', ''],
  ],
])('the addresses of the server %s', (_, build, addresses) => {
  const { GRAPHQL_URL, API_URL } = resolveAddresses(...build);
  expect([GRAPHQL_URL, API_URL]).toEqual(addresses);
});
