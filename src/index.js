// First of all, since it clears what the tab has saved if somebody else may be sitting there now.
import './platform/tab';
// These come before the router, which reads the address as soon as it is loaded. A step back must close an open window before the
// router hears of it.
import './platform/useBack';
import './platform/address';
import './platform/focus';
import './platform/keys';
import 'expo-router/entry';
