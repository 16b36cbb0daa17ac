/** A script that hands the message to the page, if it listens yet. */
export function generateOnMessageFunction(message: object): string {
  // Inside backquotes these would end the text, or run as code.
  const text = JSON.stringify(message).replace(/\\|`|\$\{/g, '\\$&');
  return `(function () { var message = \`${text}\`; if (window.handleRNMessage) window.handleRNMessage(message); })(); true;`;
}
