/*
 * Checks that the id of a phone is chosen once and then read from the store, and what happens when
 * the phone gives no details or no IP address.
 */
import { getDeviceId } from './device';

jest.mock('@/platform/secureStore', () => require('@/core/testing/stores').secureStore);
jest.mock('@/platform/device', () => ({ getIpAddressAsync: jest.fn(), randomUUID: jest.fn() }));
const { secureStore } = jest.requireActual<typeof import('@/core/testing/stores')>('@/core/testing/stores');
/**
 * The same object that the code under test imports, so a changed property counts from its next
 * call on.
 */
const phone = jest.requireMock('@/platform/device');

beforeEach(() => {
  secureStore.clear();
  Object.assign(phone, { applicationId: 'np.school', osName: 'Android', modelName: 'A03' });
  phone.getIpAddressAsync.mockResolvedValue('10.0.0.7');
  phone.randomUUID.mockReturnValueOnce('first').mockReturnValueOnce('second');
});

test('a phone keeps its first id, even if the id of the app changes later', async () => {
  const first = { deviceId: 'np.school', ip: '10.0.0.7', userAgent: '', os: 'Android', deviceType: 'A03' };
  expect(await getDeviceId()).toEqual(first);
  phone.applicationId = 'np.other';
  expect(await getDeviceId()).toEqual(first);
});

// A second draw would give "second", so getting "first" twice proves that the id was stored.
test('a phone that tells nothing about itself gets a random id, which stays', async () => {
  Object.assign(phone, { applicationId: null, osName: null, modelName: null });
  const unknown = { deviceId: 'first', os: 'Unknown', deviceType: 'Unknown' };
  expect(await getDeviceId()).toMatchObject(unknown);
  expect(await getDeviceId()).toMatchObject(unknown);
});

// The address is awaited before the id is written, so a failure leaves the store untouched.
test('without an IP address it fails and stores no id', async () => {
  phone.getIpAddressAsync.mockRejectedValue(new Error('No network'));
  await expect(getDeviceId()).rejects.toThrow('No network');
  expect(secureStore.get('device-id')).toBeUndefined();
});
