/*
 * Reads a student's recorded home, whose latitude and longitude may be null, and stores a new pair
 * of coordinates for that student.
 */
import { graphql } from '@/api/graphql';

export const GET_STUDENT_LOCATION = graphql(`
  query StudentLocation($studentId: String!) {
    studentLocation(studentId: $studentId) {
      studentId studentName studentGeneratedId address latitude longitude
    }
  }
`);

export const UPDATE_STUDENT_COORDINATES = graphql(`
  mutation UpdateStudentCoordinates($input: UpdateStudentCoordinatesInput!) {
    updateStudentCoordinates(input: $input) { studentId latitude longitude }
  }
`);
