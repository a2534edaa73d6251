// Keeps Android from sending a change twice. When a line breaks before the answer, Android's HTTP client (OkHttp) sends the request
// again, and a payment is there twice. OkHttp never repeats a request whose body is "one-shot", so `SentOnce` marks each change so.
const { writeFileSync } = require('node:fs');
const { dirname } = require('node:path');
const { withMainApplication } = require('expo/config-plugins');

/**
 * `name` becomes the Java package. The interceptor and its client must share one pool, or
 * `evictAll` would close nothing that the client uses.
 */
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
    // Questions have the header "Repeatable" (src/core/requestSteps.ts), since asking twice harms nobody.
    if (request.body() != null && request.header("Repeatable") == null) {
      // Over HTTP/1 the client notices too late that the server has closed an idle connection, so a change takes a new one.
      if (isHttp1) connections.evictAll();
      request = request.newBuilder().method(request.method(), new Body(request.body())).build();
    }
    Response answer = chain.proceed(request);
    // Over HTTP/2 the client notices a closed connection at once, and evictAll could cut off another answer.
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

/**
 * The indentation and line break are part of the match, so both strings stand for whole lines.
 */
const start = '    loadReactNative(this)\n';
const install = '    SentOnce.install()\n';

module.exports = (config) =>
  withMainApplication(config, (build) => {
    const { contents, path } = build.modResults;
    // Without this check `replace` would change nothing and the class would lie there unused. It
    // comes before the write, so a failure leaves no Java file behind.
    if (!contents.includes(start)) throw new Error(`tools/sentOnce.js finds no "${start.trim()}" in ${path}`);
    writeFileSync(`${dirname(path)}/SentOnce.java`, sentOnce(config.android.package));
    // Taking out an earlier call first keeps a second run from adding another: install + start
    // becomes start, then install + start again.
    build.modResults.contents = contents.replace(install, '').replace(start, install + start);
    return build;
  });
