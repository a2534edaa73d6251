// The address comes first: the router reads it as soon as it is loaded.
import './platform/address';
import 'expo-router/entry';
