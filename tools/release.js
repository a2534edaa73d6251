// Ends the app's build file with what a release takes from the environment, so that no key lies in the project. The school's address
// comes from there too, but Gradle keeps the JavaScript of the last build until a source changes, so it is made anew each time.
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
