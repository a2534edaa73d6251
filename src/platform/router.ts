// Two contexts that the router doesn't offer to apps. After an upgrade of expo-router look here first: does it still have them at
// these places, and does it offer them itself by now?
/** The navigation of the screen around a component. Outside of a screen it is undefined, where `useNavigation` would throw. */
export { NavigationContext } from 'expo-router/build/react-navigation/core/NavigationContext';
/** Whether a header stands above the screen. */
export { HeaderShownContext } from 'expo-router/build/react-navigation/elements/Header/HeaderShownContext';
