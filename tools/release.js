// Changes Android's build file. A release then takes its version code and its signing key from the environment, so that the project holds
// no key. Each build also makes new JavaScript, since Gradle would keep the old one when only the server's address has changed.
const { withAppBuildGradle } = require('expo/config-plugins');

const release = `
android {
    def given = System.getenv()
    if (given.VERSION_CODE) defaultConfig.versionCode = given.VERSION_CODE.toInteger()
    if (given.SIGNING_KEY) {
        signingConfigs {
            release {
                storeFile rootDir.parentFile.toPath().resolve(given.SIGNING_KEY).toFile()
                storePassword given.SIGNING_PASSWORD
                keyAlias given.SIGNING_ALIAS ?: 'mykey'
                keyPassword given.SIGNING_PASSWORD
            }
        }
        buildTypes.release.signingConfig = signingConfigs.release
    }
}
tasks.configureEach { task ->
    if (task.name ==~ /createBundle.*JsAndAssets/) task.outputs.upToDateWhen { false }
}
`;

module.exports = (config) =>
  withAppBuildGradle(config, (build) => {
    const { contents } = build.modResults;
    build.modResults.contents = contents.replace(release, '') + release;
    return build;
  });
