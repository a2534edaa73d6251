// The school bus: its routes, its journeys and the children on it.
import { GraphQLError } from 'graphql';
import { addDays, dayKey, staff } from './data.mts';
import { type Answers, type Context, fine, studentsIn } from './kit.mts';

/**
 * A position as it comes in. Any part may be missing, and `locate` decides by the latitude alone
 * whether there is a position.
 */
type Fix = { latitude?: number | null; longitude?: number | null; accuracy?: number | null };
/**
 * Taken from what `begin` returns, so a new field there needs no second declaration. The casts on
 * its null fields matter for this: without them the type would allow nothing but null there later.
 */
type Journey = ReturnType<typeof begin>;

/**
 * Must stand above `routes`, which calls `seats` while the module loads. The null is a stop
 * without a name.
 */
const stops = ['Koteshwor Chowk', 'Tinkune', 'Shantinagar', null, 'Baneshwor Height'];
/** The bus routes. One of the parent's three children isn't on any of them, and nobody takes the third route yet. */
const routes = [
  { routeId: 'route-1', routeName: 'Route 1: Koteshwor', driver: 0, riders: /^student-8-a-[1-5]$/ },
  { routeId: 'route-2', routeName: 'Route 2: Chabahil', driver: 1, riders: /^student-(6-b|7-a)-[1-3]$/ },
  { routeId: 'route-3', routeName: 'Route 3: Lalitpur', driver: 0, riders: /^$/ },
].map(({ driver, riders, ...route }) => ({ ...route, staffId: staff[driver]?.staffId, riders: seats(riders) }));

/** The students of a route, with the stops and times at which they get on and off. */
function seats(riders: RegExp) {
  // The times depend on the place in the filtered list: the first child gets on at 07:10 and the
  // fifth at 07:30. Departures start at 20 past and grow by five minutes, so a route may hold at
  // most eight children before the minutes reach 60.
  return studentsIn({})
    .filter((one) => riders.test(one.studentId))
    .map(({ studentId, name, className }, at) => ({
      studentId,
      studentName: name,
      className,
      pickupPoint: stops[at % stops.length],
      dropPoint: stops[at % stops.length],
      pickupTime: `07:${10 + at * 5} AM`,
      dropTime: `04:${20 + at * 5} PM`,
    }));
}

/** The answer about a child that comes to school on foot. */
const nothing = { ...fine(), enrollment: null, activeJourney: null, todayAttendance: [], paymentHistory: [] };

/** A new journey, on which nobody has got on. */
function begin(journeyId: string, { riders, ...route }: (typeof routes)[number], direction: string, now: Date) {
  // Each rider is copied into the journey. Marking a child then changes that one journey and
  // leaves the route, and later journeys, untouched.
  return {
    ...route,
    journeyId,
    direction,
    status: 'STARTED',
    startedAt: now.toISOString(),
    completedAt: null as string | null,
    latestLocation: null as (Fix & { recordedAt: string }) | null,
    students: riders.map((one) => ({
      ...one,
      journeyId,
      journeyStudentId: `${journeyId}-${one.studentId}`,
      status: 'PENDING',
      markedAt: null as string | null,
      note: null,
    })),
  };
}

export function bus(): Answers {
  // The newest journey stands first, so a `find` meets the latest one before older ones.
  const journeys: Journey[] = [];
  function locate(journey: Journey | undefined, { latitude, longitude, accuracy }: Fix, { now }: Context) {
    const latestLocation = { latitude, longitude, accuracy, recordedAt: now.toISOString() };
    // The test is against null, so a latitude of 0 still counts as a position. Without a latitude
    // the journey is returned with its last known place.
    return journey && latitude != null ? Object.assign(journey, { latestLocation }) : journey;
  }
  /** Refuses a route or journey of another driver. An unknown one stays undefined, so that its answer is made up (invent.mts). */
  function own<Item extends { staffId?: string }>(item: Item | undefined, { me }: Context) {
    if (item && item.staffId !== me?.id) throw new GraphQLError('This is not your journey.');
    return item;
  }
  const driven = (id: string, context: Context) =>
    own(
      journeys.find((one) => one.journeyId === id),
      context,
    );
  // The start is stored in UTC but compared by its day in Kathmandu. A journey begun at 19:00 UTC
  // belongs to the next day there.
  const today = ({ today }: Context) => journeys.filter((one) => dayKey(new Date(one.startedAt)) === today);

  return {
    getMyTransportRoutes: (_, { me }) =>
      routes
        .filter((one) => one.staffId === me?.id)
        .map((one) => ({ ...one, assignmentId: `assignment-${one.routeId}`, status: 'ACTIVE' })),
    startTransportJourney({ input }, context) {
      const route = own(
        routes.find((one) => one.routeId === input.routeId),
        context,
      );
      if (!route) return undefined;
      // By now `own` has refused another driver's route. Journeys are not removed, so counting
      // them gives an unused id.
      const journey = begin(`journey-${journeys.length + 1}`, route, input.direction, context.now);
      journeys.unshift(journey);
      // The input of the start may already hold a first position. If it doesn't, the new journey
      // is returned as it is.
      return locate(journey, input, context);
    },
    updateTransportJourneyLocation: ({ input }, context) => locate(driven(input.journeyId, context), input, context),
    markTransportStudent({ input }, context) {
      const journey = driven(input.journeyId, context);
      const rider = journey?.students.find((one) => one.studentId === input.studentId);
      const mark = { status: input.status, markedAt: context.now.toISOString() };
      // An unknown journey gives undefined and a child who isn't on it gives null. Otherwise the
      // rider is changed in place, so the live lists show the mark at once.
      return journey && (rider ? Object.assign(rider, mark) : null);
    },
    completeTransportJourney({ journeyId }, context) {
      const journey = driven(journeyId, context);
      return journey && Object.assign(journey, { status: 'COMPLETED', completedAt: context.now.toISOString() });
    },

    getLiveTransportJourneys: (_, context) => today(context),
    getParentTransportOverview({ studentId }, context) {
      const route = routes.find((one) => one.riders.some((each) => each.studentId === studentId));
      const rider = route?.riders.find((one) => one.studentId === studentId);
      if (!route || !rider) return nothing;
      // The active journey is the latest one of this route that hasn't been completed. The
      // attendance covers the day's journeys in both directions, with one entry for each that
      // carries the child.
      return {
        ...fine(),
        enrollment: {
          ...route,
          ...rider,
          enrollmentId: `enrollment-${studentId}`,
          monthlyFee: 2500,
          paymentStatus: 'pending',
          status: 'active',
        },
        activeJourney: journeys.find((one) => one.routeId === route.routeId && one.status === 'STARTED') ?? null,
        todayAttendance: today(context).flatMap((one) => one.students.filter((each) => each.studentId === studentId)),
        paymentHistory: [2, 1].map((ago) => {
          // Counting starts from the 15th so that steps of 30 days land in the two months before.
          // From 15 May they reach 15 April and 16 March, while from 31 May the first step would
          // stay in May.
          const month = new Date(addDays(`${context.today.slice(0, 7)}-15`, -30 * ago));
          return `${month.toLocaleDateString('en-US', { month: 'long', year: 'numeric' })}: Rs. 2500 paid`;
        }),
      };
    },
  };
}
