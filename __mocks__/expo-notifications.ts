export * from '../src/core/testing/phone';
