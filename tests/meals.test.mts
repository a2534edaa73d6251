// Lunch from the school's canteen while the connection breaks, and the books of its library.
import assert from 'node:assert/strict';
import { button, close, decide, handOver, journey, lookAgain, press, scrollOn, signIn } from './app.mts';

// The first journey breaks the line around an order at two different moments and checks that the
// student neither pays twice nor loses an order. Its route handler and the list "late" carry the
// state: each attempt adds an entry, and its length decides how the attempt fails. The second
// journey goes through the library by search, scrolling and filter.
journey("a lunch is ordered once, at the right price, and stands under the student's orders", async (page) => {
  await signIn(page, 'student');
  await button(page, 'Account menu').waitFor();
  await page.goto('/(mainScreen)/lunch');
  await press(page, 'Add Veg momo');
  await press(page, 'One Veg momo more');
  await page.getByRole('radio', { name: 'Drinks' }).click();
  await press(page, 'Add Lemon tea');
  assert.equal(await page.getByText('Veg momo', { exact: true }).count(), 0);
  await press(page, 'Cart');
  await page.getByRole('radio', { name: 'Student ID' }).click();
  // Two Veg momo and one Lemon tea make up this sum, although the filter hides the momo by now.
  await page.getByText('Rs. 111.00').waitFor();

  // The first time, the canteen gets the order only after the phone has given up. The second time it gets the order at once.
  const late: (() => Promise<unknown>)[] = [];
  await page.route('**/graphql', async (route) => {
    const request = route.request();
    if (!request.postData()?.includes('CreateLunchOrder(')) return route.fallback();
    // The order is stored as a function and sent later by the test itself, past the page and its
    // routes.
    late.push(() => fetch(request.url(), { method: 'POST', headers: request.headers(), body: request.postData() }));
    if (late.length > 1) await route.fetch();
    // The page loses its answer in both cases. From the second attempt on, the canteen has the
    // order by then.
    await route.abort();
  });
  await press(page, 'Place Order');
  const lost = page.getByRole('alertdialog', { name: 'Error' });
  await lost.getByText(/^No connection\./).waitFor();
  await lost.getByRole('button', { name: 'OK' }).click();
  // The phone has reported a failure, and only now does the order arrive. The next press must
  // therefore ask before it orders again.
  await late[0]?.();
  await press(page, 'Place Order');
  await decide(page, 'Order again?', 'Only Once');
  await close(page, 'Order Placed!');
  // One entry means that "Only Once" has sent no second order.
  assert.equal(late.length, 1);

  await press(page, 'Add Lemon tea');
  await press(page, 'Cart');
  await press(page, 'Place Order');
  // This is the second attempt: the order arrives but its answer is lost, and the app still has to
  // report it as placed.
  await page.getByRole('alertdialog', { name: 'Order Placed!' }).waitFor();
  await press(page, 'View Orders');
  await page.getByText('studentId').nth(1).waitFor();
  // Two orders are listed, and the first price may stand there only once.
  assert.equal(await page.getByText('Rs. 111', { exact: true }).count(), 1);
  await page.getByRole('tab', { name: 'Menu' }).click();
  await button(page, 'Cart').waitFor();
  await lookAgain(page);
  await press(page, 'Cart');
  await page.getByText('Your cart is empty').waitFor();

  await handOver(page, 'teacher');
  await button(page, /^Account/).waitFor();
  await page.goto('/(teacherScreen)/lunch');
  await page.getByRole('tab', { name: 'My Orders' }).click();
  await page.getByText('Ready').first().waitFor();
  // The wait above shows that the teacher's orders have loaded, so a zero here means that the
  // student's are not among them.
  assert.equal(await page.getByText('studentId').count(), 0);
});

journey('a search finds every book once, over all its pages', async (page) => {
  await signIn(page, 'student');
  await button(page, 'Account menu').waitFor();
  await page.goto('/(mainScreen)/library');
  await page.getByText('45 books found').waitFor();
  await page.getByRole('textbox', { name: /^Search by title/ }).fill('part');
  await page.getByText('30 books found').waitFor();
  const seen = new Set<string>();
  const books = page.getByText(/^ISBN: /);
  await scrollOn(page, books, async () => {
    // The set counts an ISBN once however often it is seen, so 30 needs 30 different books.
    for (const isbn of await books.allTextContents()) seen.add(isbn);
    return seen.size >= 30;
  });

  await page.getByRole('tab', { name: /^My Books/ }).click();
  await page.getByText('Fine: Rs. 20').waitFor();
  await page.getByRole('radio', { name: 'Overdue' }).click();
  // This fine belongs to a book that the "Overdue" filter leaves out.
  await page.getByText('Fine: Rs. 20').waitFor({ state: 'hidden' });
  await page.getByText('6 days overdue · Fine: Rs. 30').waitFor();
});
