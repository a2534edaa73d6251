/*
 * Shows a sheet with a search field above a list of people, and hands the touched person to
 * `onPick`. The state stays with the caller: typed text goes out through `onSearch`, and `search`
 * and `people` come back in as props. The list shows `people` as given, without filtering it by
 * `search`. While `busy` is set the rows are dimmed and disabled, but the search field isn't.
 */
import User from 'lucide-react-native/icons/user';
import { type ComponentProps, type ReactElement, useRef } from 'react';
import { type TextInputInstance, View } from 'react-native';
import { Column, Line } from './Card';
import { IconSquare } from './IconRows';
import { NOTE_ROOM, PageNotes } from './Note';
import { Press } from './Press';
import { appColors, ScreenColors } from './palette';
import { beginIn, SearchField } from './SearchField';
import { Sheet } from './Sheet';
import { FlatList } from './scrolling';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

/**
 * Everything else that `Sheet` takes is passed on to it. An `onShow` of the caller's has no
 * effect, since the component sets its own after the spread.
 */
type PeopleSheetProps<Person> = Omit<ComponentProps<typeof Sheet>, 'children'> & {
  people: readonly Person[];
  /**
   * Gives the list its row keys, so it must differ between people. React can mix up or drop rows
   * that share a key.
   */
  id: (person: Person) => string;
  name: (person: Person) => string;
  /** A small text below the name. */
  line: (person: Person) => string | null | undefined;
  onPick: (person: Person) => void;
  /** True while a choice is being sent. Nobody else can be chosen meanwhile. */
  busy?: boolean;
  placeholder: string;
  search: string;
  onSearch: (text: string) => void;
  /** Puts the focus into the search when the sheet opens. */
  autoFocus?: boolean;
  /** Shown when there are no people: a spinner, a failure, or that nobody was found. */
  empty: ReactElement;
  /** Loads the next page of people. */
  onEnd?: () => unknown;
  /**
   * Drawn below the last row, and below `empty` too when there are no people.
   */
  foot?: ReactElement;
};

/** A sheet in which somebody can be searched and chosen. */
export function PeopleSheet<Person>({
  people,
  id,
  name,
  line,
  onPick,
  busy,
  placeholder,
  search,
  onSearch,
  autoFocus,
  empty,
  onEnd,
  foot,
  ...sheet
}: PeopleSheetProps<Person>) {
  const field = useRef<TextInputInstance>(null);
  // The list takes only the height of its rows, and shrinks and scrolls when the sheet has no more
  // room. Its `NOTE_ROOM` of padding lets the last row scroll clear of the notes at the bottom.
  return (
    <ScreenColors value={appColors}>
      <Sheet fixed {...sheet} onShow={autoFocus ? () => beginIn(field) : undefined}>
        <SearchField
          placeholder={placeholder}
          value={search}
          onChange={onSearch}
          field={field}
          style={{ marginHorizontal: Spacing.base, marginBottom: Spacing.md }}
        />
        <View style={{ flexGrow: 1, flexShrink: 1 }}>
          <FlatList
            data={people}
            keyExtractor={id}
            style={{ flexGrow: 0, flexShrink: 1, marginHorizontal: Spacing.base }}
            contentContainerStyle={{ paddingBottom: NOTE_ROOM }}
            ItemSeparatorComponent={Rule}
            ListEmptyComponent={empty}
            ListFooterComponent={foot}
            onEndReached={onEnd}
            renderItem={({ item }) => (
              <Press
                role="button"
                disabled={busy}
                onPress={() => onPick(item)}
                style={({ pressed }) => ({ opacity: pressed || busy ? 0.6 : 1 })}
              >
                <Line gap="md" style={{ minHeight: 56, paddingVertical: Spacing.sm }}>
                  <IconSquare icon={User} tone="indigo" />
                  <Column gap={0}>
                    <Words size="md" lines={2}>
                      {name(item)}
                    </Words>
                    {line(item) ? (
                      <Words size="sm" quiet>
                        {line(item)}
                      </Words>
                    ) : null}
                  </Column>
                </Line>
              </Press>
            )}
          />
          <PageNotes bottom={0} />
        </View>
      </Sheet>
    </ScreenColors>
  );
}

/**
 * It stands outside the component so that it stays the same component type in every render.
 * Written inline, it would be a new type each time, and React would mount all the lines again.
 */
const Rule = () => <View style={{ height: 1, backgroundColor: Colors.border }} />;
