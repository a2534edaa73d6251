// Puts a client of our own into the app's main file. A line that breaks before the answer makes Android's send a request once more,
// and a payment is there twice. It never repeats a body that can be written only once.
const { writeFileSync } = require('node:fs');
const { dirname } = require('node:path');
const { withMainApplication } = require('expo/config-plugins');

const sentOnce = (name) => `package ${name};

import com.facebook.react.modules.network.OkHttpClientProvider;
import java.io.IOException;
import okhttp3.ConnectionPool;
import okhttp3.Interceptor;
import okhttp3.MediaType;
import okhttp3.Protocol;
import okhttp3.Request;
import okhttp3.RequestBody;
import okhttp3.Response;
import okio.BufferedSink;

public final class SentOnce implements Interceptor {
  private final ConnectionPool connections = new ConnectionPool();
  private volatile boolean isHttp1;

  public static void install() {
    OkHttpClientProvider.setOkHttpClientFactory(() -> {
      SentOnce once = new SentOnce();
      return OkHttpClientProvider.createClientBuilder().connectionPool(once.connections).addInterceptor(once).build();
    });
  }

  @Override
  public Response intercept(Chain chain) throws IOException {
    Request request = chain.request();
    // What only asks says so (src/core/requestSteps.ts): a second time harms nobody.
    if (request.body() != null && request.header("Repeatable") == null) {
      // The server closes idle connections, and over HTTP/1 the client would notice too late.
      if (isHttp1) connections.evictAll();
      request = request.newBuilder().method(request.method(), new Body(request.body())).build();
    }
    Response answer = chain.proceed(request);
    // Over HTTP/2 it notices at once, and evictAll can cut off the end of another answer.
    if (answer.protocol() != Protocol.HTTP_2) isHttp1 = true;
    return answer;
  }

  private static final class Body extends RequestBody {
    private final RequestBody body;

    Body(RequestBody body) {
      this.body = body;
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
