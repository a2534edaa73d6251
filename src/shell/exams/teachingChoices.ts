// What a teacher can pick: the classes, sections and subjects that are theirs, narrowed by an examination where one comes first.
import { graphql } from '@/api/graphql';

export const GET_TEACHER_ASSIGNED_CLASSES_QUERY = graphql(`
  query GetTeacherAssignedClasses($input: GetTeacherAssignedClassesInput!) {
    getTeacherAssignedClasses(input: $input) {
      success message
      classes {
        classId className orderNumber
        sections { sectionId sectionName subjects { subjectId subjectName orderNumber } }
      }
    }
  }
`);
