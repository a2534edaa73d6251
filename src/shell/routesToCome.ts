/**
 * Routes that tiles, menus and stacks already name and whose screens are still to be built. Whoever adds the route removes it here;
 * nothing else is ever added.
 */
export const routesToCome: readonly string[] = [
  '/(mainScreen)/ai',
  '/(mainScreen)/extraLearning',
  '/(mainScreen)/grammar',
  '/(mainScreen)/iot',
  '/(mainScreen)/iq',
  '/(mainScreen)/language',
  '/(mainScreen)/materials',
  '/(mainScreen)/menu',
  '/(mainScreen)/programming',
  '/(mainScreen)/robotics',
  '/(mainScreen)/seed',
  '/(mainScreen)/softskills',
  '/(mainScreen)/vocabulary',
  '/(parentScreen)/classRoutine',
  '/(principalScreen)/proxyClasses',
  '/(tabs)/learn',
];
