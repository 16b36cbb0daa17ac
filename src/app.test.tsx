import { render, screen } from '@testing-library/react';
import { App } from '@/app';

it('starts', () => {
  render(<App />);
  screen.getByText('zidorizu');
});
