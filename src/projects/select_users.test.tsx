import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { legacy_createStore } from 'redux';
import { rootReducer } from '@/store/root_reducer';
import type { UserSelection } from '@/navigation/layouts';
import { SelectUsersScreen } from './select_users';

const METRICS = {
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
  frame: { x: 0, y: 0, width: 390, height: 844 },
};

it('tells who has been added, who has been taken away, and who is selected now', () => {
  const state = rootReducer(undefined, { type: 'START' });
  const items = ['Ada', 'Grace', 'Alan'].map((name) => ({ id: name, name }));
  const store = legacy_createStore(rootReducer, { ...state, users: { ...state.users, items } } as any);
  const choices: UserSelection[] = [];
  render(
    <SafeAreaProvider initialMetrics={METRICS}>
      <Provider store={store}>
        <SelectUsersScreen
          componentId="people"
          users={['Alan', { id: 'Grace' }, null, 'Ada', 'gone']}
          selected={['Grace', 'gone']}
          onSubmit={(choice) => choices.push(choice)}
        />
      </Provider>
    </SafeAreaProvider>,
  );
  const getNames = () => screen.getAllByRole('checkbox').map((row) => row.textContent);
  const press = (text: string) => fireEvent.click(screen.getByText(text));
  expect(getNames()).toEqual(['Alan', 'Grace', 'Ada']);

  press('Done');
  fireEvent.change(screen.getByPlaceholderText('Search by name…'), { target: { value: 'A' } });
  press('Ada');
  press('Alan');
  press('Alan');
  press('Grace');
  press('Done');
  expect(choices).toEqual([
    { selected: [], deselected: [], list: ['Grace', 'gone'] },
    { selected: ['Ada'], deselected: ['Grace'], list: ['gone', 'Ada'] },
  ]);
});
