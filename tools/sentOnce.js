// Puts a client of our own into the app's main file. A line that breaks before the answer makes Android's send a request once more,
// and a payment is there twice. It never repeats a body that can be written only once.
const { writeFileSync } = require('node:fs');
const { dirname } = require('node:path');
const { withMainApplication } = require('expo/config-plugins');

const sentOnce = (name) => `package ${name};

import com.facebook.react.modules.network.OkHttpClientProvider;
import java.io.IOException;
import okhttp3.MediaType;
import okhttp3.Request;
import okhttp3.RequestBody;
import okio.BufferedSink;

public final class SentOnce extends RequestBody {
  private final RequestBody body;

  private SentOnce(RequestBody body) {
    this.body = body;
  }

  public static void install() {
    OkHttpClientProvider.setOkHttpClientFactory(
        () -> OkHttpClientProvider.createClientBuilder().addInterceptor(chain -> {
          Request request = chain.request();
          RequestBody body = request.body();
          // What only asks says so (src/core/requestSteps.ts): a second time harms nobody.
          if (body == null || request.header("Repeatable") != null) return chain.proceed(request);
          return chain.proceed(request.newBuilder().method(request.method(), new SentOnce(body)).build());
        }).build());
  }

  @Override
  public boolean isOneShot() {
    return true;
  }

  @Override
  public MediaType contentType() {
    return body.contentType();
  }

  @Override
  public long contentLength() throws IOException {
    return body.contentLength();
  }

  @Override
  public void writeTo(BufferedSink sink) throws IOException {
    body.writeTo(sink);
  }
}
`;

const start = '    loadReactNative(this)\n';
const install = '    SentOnce.install()\n';

module.exports = (config) =>
  withMainApplication(config, (build) => {
    const { contents, path } = build.modResults;
    if (!contents.includes(start)) throw new Error(`tools/sentOnce.js finds no "${start.trim()}" in ${path}`);
    writeFileSync(`${dirname(path)}/SentOnce.java`, sentOnce(config.android.package));
    build.modResults.contents = contents.replace(install, '').replace(start, install + start);
    return build;
  });
