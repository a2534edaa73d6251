/*
 * Draws the page a visitor sees before signing in. `LandingScreen` asks `useLanding` for the data
 * and settles on one of three views: a waiting view that may also redirect, a failure card, or the
 * page itself. Only the last view mounts `LandingPage`, which turns the one `landing` object into
 * texts, slides and lists for its children. Items travel in a loop: a tap in `News` stores the
 * item in state here, `DetailModal` shows it, and closing it sets the state back to null.
 */
import { Redirect, router } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import LogIn from 'lucide-react-native/icons/log-in';
import { type ComponentRef, useDeferredValue, useRef, useState } from 'react';
import { View } from 'react-native';
import { useTooLong } from '@/core/clock';
import { isPage, openPage } from '@/core/links';
import { explain, Waiting } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { Button } from '@/ui/Button';
import { FailureCard } from '@/ui/ErrorScreen';
import { PAGE_WIDTH } from '@/ui/pageEnd';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Spacing } from '@/ui/tokens';
import { type Landing, textsOf } from '../landingData';

import { CallToAction, Footer } from './Closing';
import { DetailModal } from './DetailModal';
import { Hero } from './Hero';
import { type Item, slidesOf } from './items';
import { News } from './News';
import { About, Activities, Features, Gallery, SchoolFigures, Testimonials } from './School';
import { useLanding } from './useLanding';

/**
 * Pushes, so that the visitor can come back to this page, whereas the `Redirect` below replaces
 * it.
 */
const handleSignIn = () => router.push('/auth/login');

/** The public page of the build's school. */
export function LandingScreen() {
  usePageTitle('');
  const { landing, closed, waiting, error, refetch } = useLanding();
  const tooLong = useTooLong(waiting);
  // Comes before the check for an error, so a closed page leads to the login even if an error is
  // set as well. The login button joins the waiting view only when `useTooLong` says so.
  if (closed || waiting)
    return (
      <View style={{ flex: 1, padding: Spacing.xl, backgroundColor: Colors.surface }}>
        {closed ? <Redirect href="/auth/login" /> : null}
        <Waiting />
        {tooLong ? <SignIn /> : null}
      </View>
    );
  // An error wins over data: even if `landing` is filled, the card is drawn in place of the page.
  if (error)
    return (
      <View
        style={{
          flex: 1,
          justifyContent: 'center',
          gap: Spacing.lg,
          padding: Spacing.xl,
          backgroundColor: Colors.background,
        }}
      >
        <FailureCard title="Unable to load landing page" text={explain(error)} onRetry={refetch} />
        <SignIn />
      </View>
    );
  return <LandingPage landing={landing ?? EMPTY} />;
}

/** Leads to the login, even if the public page can't be loaded. */
const SignIn = () => <Button label="Sign In" icon={LogIn} onPress={handleSignIn} />;

/**
 * Has none of the fields its type promises, so readers of a `Landing` need `?.` or a default. With
 * it the page shows the built-in slides and no news.
 */
const EMPTY = {} as Landing;

/** The address of the school's form for admission. Only a web page is accepted, since other links could start anything on the phone. */
function enquiryUrl({ settings, admissionEnquiryForm }: Landing) {
  // The trimmed text is both what is checked and what is opened, so spaces around a pasted address
  // do no harm.
  const url = admissionEnquiryForm?.publicUrl?.trim() ?? '';
  // Needs the school's switch as well as a web address. Otherwise the result is undefined, and
  // `LandingPage` then passes on no enquiry handler at all.
  return settings?.admissionEnquiryEnabled && isPage(url) ? url : undefined;
}

function LandingPage({ landing }: { landing: Landing }) {
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null);
  // Stays 0 until the first layout, and is measured again when the hero changes its height.
  // `onExplore` scrolls by this amount, which brings the part below the hero to the top.
  const [heroHeight, measureHero] = useState(0);
  // `open` is the plain state setter: `News` calls it with an item, and the modal's `onClose` with
  // null.
  const [payload, open] = useState<Item | null>(null);
  // At first only the top of the page is drawn, so that it shows sooner. Then `whole` becomes true.
  const whole = useDeferredValue(true, false);

  const texts = textsOf(landing.appDetails);
  const content = landing.landingContent;
  const url = enquiryUrl(landing);
  const handleAdmissionEnquiry = url ? () => void openPage(url, { refused: '' }) : undefined;
  // Spread into both `Hero` and `CallToAction`, so the two offer the same actions.
  const actions = { texts, onSignIn: handleSignIn, onEnquire: handleAdmissionEnquiry };
  return (
    <View style={{ flex: 1, backgroundColor: Colors.surface }}>
      <StatusBar style="light" />
      <ScrollView
        ref={scroll}
        contentContainerStyle={{ alignSelf: 'center', width: '100%', maxWidth: PAGE_WIDTH, gap: Spacing['2xl'] }}
      >
        <View onLayout={(event) => measureHero(event.nativeEvent.layout.height)}>
          <Hero
            {...actions}
            slides={slidesOf(landing)}
            onExplore={() => scroll.current?.scrollTo({ y: heroHeight, animated: true })}
          />
        </View>
        {whole ? (
          <>
            <SchoolFigures content={content} />
            <About texts={texts} />
            <Activities content={content} />
            <News landing={landing} onOpen={open} />
            <Features content={content} />
            <Gallery content={content} />
            <Testimonials content={content} />
            <CallToAction {...actions} />
            <Footer texts={texts} />
          </>
        ) : null}
      </ScrollView>
      <DetailModal payload={payload} onClose={() => open(null)} />
    </View>
  );
}
