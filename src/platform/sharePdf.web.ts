let last: HTMLIFrameElement | undefined;

/** Opens the browser's print window, which can save a PDF. The page lies in a frame of its own, so that the app isn't printed with it. */
export async function sharePdf(html: string, name: string, signInEnds: Promise<void>) {
  last?.remove();
  const frame = document.createElement('iframe');
  last = frame;
  frame.title = `Download ${name}`;
  // No script of the page may run.
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  // The frame lies below the visible part, as large as the window: some browsers print nothing of a frame without a size.
  frame.style.cssText = 'position: fixed; top: 100%; width: 100%; height: 100%; border: 0';
  frame.setAttribute('aria-hidden', 'true');
  frame.tabIndex = -1;
  frame.srcdoc = html;
  // The frame is removed after printing, or when the sign-in ends, so that the next person in this tab can't print it.
  const remove = () => frame.remove();
  signInEnds.then(remove);
  await new Promise((done) => {
    frame.onload = done;
    document.body.append(frame);
  });
  frame.contentWindow?.addEventListener('afterprint', remove);
  frame.contentWindow?.print();
}
