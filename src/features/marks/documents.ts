// Operations for entering marks. Some more are in src/api/teacher.ts.
import { graphql } from '@/api/graphql';

/**
 * The search text may be left out, but the filters may not. The root field starts with a capital
 * letter, so the result has to be read under that exact name.
 */
export const GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE = graphql(`
  query GetStudentListForClassSectionWise($searchQuery: String, $filters: StudentFiltersInput!) {
    GetStudentListForClassSectionWise(searchQuery: $searchQuery, filters: $filters) {
      students { studentId firstName lastName rollNumber }
      total
    }
  }
`);

// Practical marks, one for each criterion

export const GET_CURRICULAM_EVALUATION_DETAILS = graphql(`
  query GetCurriculamEvaluationDetails($input: GetCurriculamEvaluationDetailsInput!) {
    getCurriculamEvaluationDetails(input: $input) {
      evaluationId totalMark
      criteria { criteriaId criteriaName weightage }
    }
  }
`);

/**
 * The ids are separate variables here, not fields of one input object, and only the academic year
 * may be left out. Each mark carries both a studentId and a criteriaId, so a student can have
 * several rows, one for each criterion.
 */
export const GET_EVALUATION_MARKS = graphql(`
  query GetEvaluationMarks(
    $examId: String!
    $classId: String!
    $sectionId: String!
    $subjectId: String!
    $academicYearId: String
  ) {
    getEvaluationMarks( examId: $examId classId: $classId sectionId: $sectionId subjectId: $subjectId academicYearId: $academicYearId ) {
      success message
      marks {
        markId examId classId sectionId subjectId studentId evaluationId criteriaId obtainMark academicYearId
      }
    }
  }
`);

/**
 * The answer holds no marks, so stored values have to be read again with GET_EVALUATION_MARKS.
 */
export const UPSERT_EVALUATION_MARKS = graphql(`
  mutation UpsertEvaluationMarks($input: UpsertEvaluationMarksInput!) {
    upsertEvaluationMarks(input: $input) { success message }
  }
`);

// Result V2: marks for attendance, projects and written work in an examination, and evaluations during the year

export const RESULT_V2_EXAM_SETTING = graphql(`
  query ResultV2ExamSetting($examId: String!) {
    resultV2ExamSetting(examId: $examId) {
      examId isEnabled isFinalExam autoConvertTheoryMarks attendanceEvaluationIds projectEvaluationIds
    }
  }
`);

/**
 * Full marks are set for each part of a subject, so a mark has to be checked against the part it
 * belongs to and not against one total.
 */
export const RESULT_V2_SETUP = graphql(`
  query ResultV2Setup($input: ResultV2SetupInput!) {
    resultV2Setup(input: $input) {
      success message
      settings {
        subjectId subjectName classLevel attendanceFullMark projectFullMark writtenFullMark participationFullMark
        practicalFullMark externalFullMark
      }
    }
  }
`);

/**
 * Each of the three marks has its own flag for automatic conversion, but there is a single absent
 * flag for the whole row.
 */
export const RESULT_V2_MARKS = graphql(`
  query ResultV2Marks($input: ResultV2MarksInput!) {
    resultV2Marks(input: $input) {
      success message
      marks {
        studentId attendanceMark projectMark writtenMark absent writtenAutoConverted attendanceAutoConverted
        projectAutoConverted
      }
    }
  }
`);

/**
 * Only the outcome comes back, without the marks or their conversion flags. RESULT_V2_MARKS has to
 * be asked for those.
 */
export const SAVE_RESULT_V2_MARKS = graphql(`
  mutation SaveResultV2Marks($input: ResultV2SaveMarksInput!) {
    saveResultV2Marks(input: $input) { success message }
  }
`);

/**
 * CreateEvaluation searches this list to see whether an evaluation that it sent has arrived. It
 * needs evaluationId, title, sectionId, subjectId and fullMark for that, so these must stay in the
 * selection.
 */
export const RESULT_V2_EVALUATIONS = graphql(`
  query ResultV2Evaluations($input: ResultV2EvaluationsInput!) {
    resultV2Evaluations(input: $input) {
      success message
      evaluations {
        evaluationId evaluationType title evaluationDate classId className sectionId sectionName subjectId subjectName
        fullMark
        scores { studentId obtainedMark absent }
      }
    }
  }
`);

/**
 * CreateEvaluation sends a null evaluationId for a new evaluation, and the answer gives the id of
 * the saved one.
 */
export const SAVE_RESULT_V2_EVALUATION = graphql(`
  mutation SaveResultV2Evaluation($input: SaveResultV2EvaluationInput!) {
    saveResultV2Evaluation(input: $input) { success message evaluationId }
  }
`);

// Continuous assessment (CAS): themes, their key learning outcomes (KLOs), the elaborations of each KLO, and students' scores on them

export const GET_THEMES_QUERY = graphql(`
  query GetThemes($input: GetThemesInput!) {
    getThemes(input: $input) {
      success message
      themes {
        themeId name classId sectionId subjectId
        keyLearningOutcomes {
          kloId description
          elaborations { elaborationId description learningMaterial }
        }
      }
    }
  }
`);

/**
 * The table `levels` in cas/objectives.ts casts this and the other eight mutations on themes, KLOs
 * and elaborations to one type. Each must therefore take a single $input and return success and
 * message. The cast also hides their own input types, so the compiler won't notice a wrong field
 * name there.
 */
export const CREATE_THEME_MUTATION = graphql(`
  mutation CreateTheme($input: CreateThemeInput!) {
    createTheme(input: $input) { success message theme { themeId name classId sectionId subjectId } }
  }
`);

export const UPDATE_THEME_MUTATION = graphql(`
  mutation UpdateTheme($input: UpdateThemeInput!) {
    updateTheme(input: $input) { success message theme { themeId name classId sectionId subjectId } }
  }
`);

/**
 * The warning in `levels` says that KLOs and elaborations go too, but the answer names just the
 * theme.
 */
export const DELETE_THEME_MUTATION = graphql(`
  mutation DeleteTheme($input: DeleteThemeInput!) {
    deleteTheme(input: $input) { success message theme { themeId name classId sectionId subjectId } }
  }
`);

/**
 * The answer doesn't say which theme the KLO belongs to. In objectives.ts, allOf takes that from
 * the nesting in GET_THEMES_QUERY.
 */
export const CREATE_KLO_MUTATION = graphql(`
  mutation CreateKlo($input: CreateKloInput!) {
    createKlo(input: $input) { success message klo { kloId description } }
  }
`);

export const UPDATE_KLO_MUTATION = graphql(`
  mutation UpdateKlo($input: UpdateKloInput!) {
    updateKlo(input: $input) { success message klo { kloId description } }
  }
`);

export const DELETE_KLO_MUTATION = graphql(`
  mutation DeleteKlo($input: DeleteKloInput!) {
    deleteKlo(input: $input) { success message klo { kloId description } }
  }
`);

/**
 * GET_THEMES_QUERY also asks for learningMaterial, which is left out here, so this answer can't
 * replace an elaboration from that list.
 */
export const CREATE_ELABORATION_MUTATION = graphql(`
  mutation CreateElaboration($input: CreateElaborationInput!) {
    createElaboration(input: $input) { success message elaboration { elaborationId description } }
  }
`);

export const UPDATE_ELABORATION_MUTATION = graphql(`
  mutation UpdateElaboration($input: UpdateElaborationInput!) {
    updateElaboration(input: $input) { success message elaboration { elaborationId description } }
  }
`);

export const DELETE_ELABORATION_MUTATION = graphql(`
  mutation DeleteElaboration($input: DeleteElaborationInput!) {
    deleteElaboration(input: $input) { success message elaboration { elaborationId description } }
  }
`);

/**
 * The field materials is asked for without subfields, so it arrives as a plain value and its inner
 * shape isn't described here.
 */
export const GET_LEARNING_MATERIAL_QUERY = graphql(`
  query GetLearningMaterial($input: GetLearningMaterialInput!) {
    getLearningMaterial(input: $input) { success message learningMaterial { materialId elaborationId materials } }
  }
`);

/**
 * In cas/scores.ts, entryOf needs both the score and the able flag of each kind. A score from 1 to
 * 4 is used as it is; with a null score, an able flag that is true gives level 3 and any other
 * gives none.
 */
export const GET_STUDENT_EVALUATIONS_QUERY = graphql(`
  query GetStudentEvaluations($input: GetStudentEvaluationsInput!) {
    getStudentEvaluations(input: $input) {
      success message
      evaluations {
        evaluationId studentId elaborationId regularIsAble regularScore regularDate additionalIsAble additionalScore
        additionalDate remarks isAbsent
      }
    }
  }
`);

/**
 * One call carries a list of evaluations, whose items evaluationOf in cas/scores.ts builds, one
 * for a student. The answer selects the same evaluation fields as GET_STUDENT_EVALUATIONS_QUERY,
 * so a field added to one probably belongs in both.
 */
export const BULK_CREATE_OR_UPDATE_EVALUATIONS_MUTATION = graphql(`
  mutation BulkCreateOrUpdateEvaluations($input: BulkEvaluationInput!) {
    bulkCreateOrUpdateEvaluations(input: $input) {
      success message
      evaluations {
        evaluationId studentId elaborationId regularIsAble regularScore regularDate additionalIsAble additionalScore
        additionalDate remarks isAbsent
      }
    }
  }
`);
