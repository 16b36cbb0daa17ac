import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { CodeInput } from './code_input';

it('hands over each full code, pasted or typed, and begins anew behind a full one', async () => {
  const codes: string[] = [];
  render(<CodeInput cells={4} onFill={(code) => codes.push(code)} />);
  await userEvent.click(screen.getByLabelText('Code'));
  await userEvent.paste('12 34');
  await userEvent.keyboard('567');
  expect(codes).toEqual(['1234']);
  await userEvent.keyboard('{Backspace}x08');
  expect(codes).toEqual(['1234', '5608']);
});
