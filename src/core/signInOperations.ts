// The mutations with which a person signs in and stays signed in.
import { graphql } from '@/api/graphql';

/**
 * The test server picks its answer by the operation name `MobileLogin`, so a new name has to be
 * changed there too.
 */
export const MOBILE_LOGIN_MUTATION = graphql(`
  mutation MobileLogin($input: MobileLoginInput!) {
    mobileLogin(input: $input) {
      requiresSchoolSelection
      schools { schoolId schoolName role }
      user { id email name role schoolId schoolName organizationId branchId academicYearId }
      access_token
      refresh_token
    }
  }
`);

/**
 * Unlike the login, this asks for a single `token` and no refresh token.
 */
export const REGISTER_MUTATION = graphql(`
  mutation Register($input: RegisterInput!) {
    register(input: $input) {
      user { id email name role }
      token
    }
  }
`);

export const SAVE_PUSH_SUBSCRIPTION = graphql(`
  mutation SavePushSubscription($userId: String!, $subscription: String!) {
    savePushSubscription(userId: $userId, subscription: $subscription)
  }
`);

/**
 * Returns a new pair. The test server accepts each refresh token once, so the new one must replace
 * the old.
 */
export const REFRESH_TOKENS = graphql(`
  mutation RefreshTokens($refreshToken: String!) {
    refreshTokens(refreshToken: $refreshToken) { access_token refresh_token }
  }
`);
