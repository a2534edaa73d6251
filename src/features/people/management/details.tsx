/*
 * Shows the management two records, the principal and the school, each as a card with a name above
 * groups of facts. Both screens ask for their data, choose the texts and pass them with the
 * answers to `RecordPage`, which decides between the record, a waiting page, an error and the
 * empty text. The school's record serves both screens, because the principal's page falls back on
 * it when no principal is listed.
 */
import BriefcaseBusiness from 'lucide-react-native/icons/briefcase-business';
import Crown from 'lucide-react-native/icons/crown';
import Info from 'lucide-react-native/icons/info';
import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import School from 'lucide-react-native/icons/school';
import type { ReactNode } from 'react';
import { schoolDate } from '@/calendar/NepaliDate';
import { englishDate } from '@/calendar/written';
import { GET_MANAGEMENT_PRINCIPAL_DETAILS, GET_MANAGEMENT_SCHOOL_DETAILS } from '@/common/documents';
import { type FactRow, Facts } from '@/common/Facts';
import { ManagementHeader } from '@/common/headers/roleHeaders';
import { dial, mail, openPage } from '@/core/links';
import { type Answer, explain, Outdated, useAsk } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { IconSquare } from '@/ui/IconRows';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { joinParts } from '@/ui/text';
import { RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const { primary, light } = RoleColors.Management;
type Text = string | null | undefined;

/**
 * The third place is null just to reach the fourth, which holds the press action. `?? ''` is there
 * because the value may be missing while `dial` is given a text.
 */
const phoneFact = (phone: Text): FactRow => ['Phone', phone, null, { onPress: () => dial(phone ?? '') }];
const emailFact = (email: Text): FactRow => ['Email', email, null, { onPress: () => mail(email ?? '') }];

export function PrincipalDetailsScreen() {
  // Both questions are asked at once, so the fallback doesn't have to wait for the principals
  // before its own request starts.
  const principals = useAsk({ query: GET_MANAGEMENT_PRINCIPAL_DETAILS });
  const schools = useAsk({ query: GET_MANAGEMENT_SCHOOL_DETAILS });
  const school = schools.data?.getSchoolDetails.data;
  // Just the first principal of the answer is shown. An empty or missing list leaves this
  // undefined and makes way for the school's record.
  const first = principals.data?.getAllPrincipals.principals?.[0];
  // Some schools name a principal who has no account. The page then shows the name from the school's own record.
  const named = (principals.data || !principals.loading) && school?.principalName ? school : undefined;
  // `named` stays undefined until the principals have answered or stopped loading. Otherwise the
  // school's entry could appear first and then be replaced by the principal. Once `first` exists,
  // every text comes from it, even an empty one, so a principal without a phone is not shown with
  // the school's number.
  const code = first ? first.generatedId : named?.schoolCode;
  // The profile facts have no counterpart in the fallback, so they are undefined for a principal
  // known by the school's record alone. `englishDate` is called only when `schoolDate` gives a
  // value for the same date.
  return (
    <RecordPage
      title="Principal Details"
      icon={Crown}
      name={first ? first.principalName : named?.principalName}
      known={!!first || !!named}
      asked={[principals, schools]}
      none="No principal found"
      below={
        <>
          <Words quiet capitals>
            Principal
          </Words>
          {code ? <Words strong>{code}</Words> : null}
        </>
      }
    >
      <Facts
        capitals="all"
        missing={null}
        sections={[
          [
            'Contact',
            Phone,
            [phoneFact(first ? first.phone : named?.schoolPhone), emailFact(first ? first.email : named?.schoolEmail)],
          ],
          [
            'Profile',
            BriefcaseBusiness,
            [
              ['Experience', first?.experienceYear && `${first.experienceYear} years`],
              ['Joined', schoolDate(first?.joiningDate) && englishDate(first?.joiningDate, 'long')],
              ['Qualification', first?.qualification],
            ],
          ],
        ]}
      />
    </RecordPage>
  );
}

export function SchoolDetailsScreen() {
  const asked = useAsk({ query: GET_MANAGEMENT_SCHOOL_DETAILS });
  const school = asked.data?.getSchoolDetails.data;
  const town = joinParts([school?.schoolCity, school?.schoolState], ', ');
  // The complete address wins. Without it, city and state are joined, as in "Kathmandu, Bagmati",
  // under another label.
  const place: FactRow = school?.schoolCompleteAddress ? ['Address', school.schoolCompleteAddress] : ['Location', town];
  const website = school?.schoolWebsite;
  // When neither an address nor a town is known, `place[1]` is empty and the whole location
  // section is left out.
  return (
    <RecordPage
      title="School Details"
      icon={School}
      name={school?.schoolName}
      known={!!school}
      asked={[asked]}
      none="No school details found"
      below={school?.schoolType ? <Words quiet>{school.schoolType}</Words> : null}
    >
      <Facts
        capitals="all"
        missing={null}
        sections={[
          [
            'Contact Information',
            Phone,
            [
              emailFact(school?.schoolEmail),
              phoneFact(school?.schoolPhone),
              ['Website', website, null, { onPress: () => openPage(website ?? '') }],
            ],
          ],
          [
            'School Information',
            Info,
            [
              ['School Code', school?.schoolCode],
              ['Medium', school?.schoolMedium],
              ['Level', school?.schoolLevel],
              ['Principal', school?.principalName],
            ],
          ],
          ...(place[1] ? [['Location', MapPin, [place]] as const] : []),
        ]}
      />
    </RecordPage>
  );
}

type RecordPageProps = {
  title: string;
  icon: Icon;
  name: Text;
  below: ReactNode;
  /** True when there is a record to show. */
  known: boolean;
  /**
   * Every answer that the page rests on. One that is left out is neither waited for nor asked
   * again on a retry.
   */
  asked: Answer[];
  none: string;
  children: ReactNode;
};

/** The page of a record: its title, and the facts below. After a failed answer it doesn't say that there is no record. */
function RecordPage({ title, icon, name, below, known, asked, none, children }: RecordPageProps) {
  // Merges the answers into one: the first error found, loading while at least one is loading, and
  // a refetch that repeats them all, including those that succeeded.
  const all = {
    error: asked.find((one) => one.error)?.error,
    loading: asked.some((one) => one.loading),
    refetch: () => Promise.all(asked.map((one) => one.refetch())),
  };
  // The order of these cases matters. A known record comes first, so it stays visible during a
  // reload or after a failure, with `Outdated` above it. Loading comes before the error, so a
  // retry shows the waiting page. The error comes before the empty text: if the principals fail
  // and the school names nobody, the page shows the error and not "No principal found".
  return (
    <Page header={<ManagementHeader title={title} />}>
      {known ? (
        <>
          <Outdated asked={all} />
          <Card style={{ alignItems: 'center', padding: Spacing.xl }}>
            <IconSquare icon={icon} tone={[light, primary]} size={72} />
            <Words heading size="2xl" bold centred>
              {name}
            </Words>
            {below}
          </Card>
          {children}
        </>
      ) : all.loading ? (
        <Placeholder />
      ) : all.error ? (
        <ErrorScreen text={explain(all.error)} onRetry={all.refetch} />
      ) : (
        <Placeholder icon={icon} text={none} />
      )}
    </Page>
  );
}
