// Whatever reads what the tab keeps comes after this.
import './platform/tab';
// Before the router: it reads the address as soon as it is loaded, and hears of a step back only when no window takes it.
import './platform/useBack';
import './platform/address';
import './platform/focus';
import './platform/keys';
import 'expo-router/entry';
