// This must run first. It empties the tab's storage if another person may be using the tab now.
import './platform/tab';
// These come before the router, which reads the address as soon as it is loaded. A step back must close an open window before the
// router hears of it.
import './platform/useBack';
import './platform/address';
import './platform/focus';
import './platform/keys';
import 'expo-router/entry';
