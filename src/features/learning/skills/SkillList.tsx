import type { ReactNode } from 'react';
import { Card } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Colors } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import * as lists from './lists';

type SkillListProps<Row> = {
  /** The first field of a row is its heading. */
  rows: readonly Row[];
  /** Draws what stands below the heading. Without it, each further field of the row is a line of text. */
  lines?: (row: Row) => ReactNode;
};

/** A list of things to learn by reading. Its texts are part of the app, so it needs no connection. */
function SkillList<Row extends object>({ rows, lines = plain }: SkillListProps<Row>) {
  return (
    <Page>
      {rows.map((row) => {
        const [heading] = Object.values(row);
        return (
          <Card key={heading}>
            <Words size="lg" bold color={Colors.primary}>
              {heading}
            </Words>
            {lines(row)}
          </Card>
        );
      })}
    </Page>
  );
}

const plain = (row: object) =>
  Object.values(row)
    .slice(1)
    .map((text) => (
      <Words key={text} quiet>
        {text}
      </Words>
    ));

export const VocabularyScreen = () => <SkillList rows={lists.vocabulary} />;
export const IQScreen = () => <SkillList rows={lists.puzzles} />;
export const AIScreen = () => <SkillList rows={lists.artificialIntelligence} />;
export const ProgrammingScreen = () => <SkillList rows={lists.programming} />;
export const SoftSkillsScreen = () => <SkillList rows={lists.softSkills} />;
export const RoboticsScreen = () => <SkillList rows={lists.robotics} />;

export const LanguageScreen = () => (
  <SkillList
    rows={lists.phrases}
    lines={({ translations }) =>
      Object.entries(translations).map(([language, phrase]) => (
        <Words key={language} quiet>
          <Words strong>{language}:</Words> {phrase}
        </Words>
      ))
    }
  />
);

export const SeedScreen = () => (
  <SkillList
    rows={lists.books}
    lines={({ author, summary }) => (
      <>
        <Words quiet style={{ fontStyle: 'italic' }}>
          by {author}
        </Words>
        <Words>{summary}</Words>
      </>
    )}
  />
);
