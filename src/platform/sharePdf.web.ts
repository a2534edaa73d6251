let last: HTMLIFrameElement | undefined;

/** Browsers make a PDF of what they print. A frame of its own keeps the app around it off the paper. */
export async function sharePdf(html: string, name: string, signInEnds: Promise<void>) {
  last?.remove();
  const frame = document.createElement('iframe');
  last = frame;
  frame.title = `Download ${name}`;
  // Nothing in the page may run.
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  // Below the screen: some browsers print nothing of a frame without a size.
  frame.style.cssText = 'position: fixed; top: 100%; width: 100%; height: 100%; border: 0';
  frame.ariaHidden = 'true';
  frame.tabIndex = -1;
  frame.srcdoc = html;
  // Else it stands on the paper of whoever prints next in this tab.
  const remove = () => frame.remove();
  signInEnds.then(remove);
  await new Promise((done) => {
    frame.onload = done;
    document.body.append(frame);
  });
  frame.contentWindow?.addEventListener('afterprint', remove);
  frame.contentWindow?.print();
}
